/*
 * Draws one tile for each entry and, while `isUnblocking` is set, a remove button on its picture.
 * A tap on that button only emits the entry: the list belongs to the parent, which has to pass a
 * new one before the tile goes away.
 */
import { Component, input, output } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe } from '@ngx-translate/core';
import { PhotoDirective } from '../photo/photo.directive';

/**
 * The `id` also identifies the tile when the list changes, so it has to be unique within one list.
 * The name is used twice: as the caption and in the spoken label of the remove button.
 */
export interface IBlockedEntry {
  id: number;
  name: string;
  photo: string | null;
}

/** Uncalled: pictures of what the customer has blocked; in unblock mode, each can be taken off the list. */
@Component({
  selector: 'blocked-grid',
  imports: [IonIcon, PhotoDirective, TranslatePipe],
  template: `
    @for (entry of entries(); track entry.id) {
      <figure>
        <div class="picture">
          <img alt="" [photo]="entry.photo" />
          @if (isUnblocking()) {
            <button
              type="button"
              class="photo-remove"
              [attr.aria-label]="('UNBLOCK' | translate) + ' ' + entry.name"
              (click)="unblocked.emit(entry)"
            >
              <ion-icon name="gw-close" aria-hidden="true" />
            </button>
          }
        </div>
        <figcaption dir="auto">{{ entry.name }}</figcaption>
      </figure>
    }
  `,
  styles: `
    :host {
      display: grid;
      grid-template-columns: repeat(2, minmax(0, 1fr));
      gap: var(--space-4) var(--space-3);
      padding-block: var(--space-2) var(--space-6);
    }
    figure {
      margin: 0;
    }
    .picture {
      position: relative;
      inline-size: 100%;
      block-size: auto;
      aspect-ratio: 1;
    }
    figcaption {
      display: -webkit-box;
      -webkit-box-orient: vertical;
      -webkit-line-clamp: 2;
      overflow: hidden;
      margin-block-start: var(--space-2);
    }
  `,
})
export class BlockedGridComponent {
  readonly entries = input.required<readonly IBlockedEntry[]>();
  readonly isUnblocking = input(false);
  /**
   * Carries the very object from `entries`, not just its id.
   */
  readonly unblocked = output<IBlockedEntry>();
}
