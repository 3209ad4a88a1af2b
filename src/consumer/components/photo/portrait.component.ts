import { Component, HostAttributeToken, computed, inject, input, linkedSignal } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';

/**
 * The round photo of a person. Without one, or when it doesn't load, the first letter of the name stands there. The
 * classes that a page writes on the element are those of the avatar: `large`, `tiny`, `rose`, `sage`, `mist`, `butter`;
 * a ground that changes comes as `--avatar-ground`.
 */
@Component({
  selector: 'app-portrait',
  imports: [IonIcon],
  template: `
    @if (photo() && !isLost()) {
      <img alt="" [class]="look" [src]="photo()" (error)="isLost.set(true)" />
    } @else {
      <span aria-hidden="true" [class]="look + ' letter'">
        @if (letter(); as letter) {
          {{ letter }}
        } @else {
          <ion-icon name="person-outline" />
        }
      </span>
    }
  `,
  styles: ':host { display: contents }',
})
export class PortraitComponent {
  readonly photo = input.required<string | null | undefined>();
  readonly name = input.required<string | null | undefined>();

  protected readonly look = 'avatar ' + (inject(new HostAttributeToken('class'), { optional: true }) ?? '');
  protected readonly isLost = linkedSignal({ source: this.photo, computation: () => false });
  protected readonly letter = computed(() => [...(this.name()?.trim() ?? '')][0]);
}
