import { Component, type ElementRef, type OnDestroy, input, model, output, viewChild } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe } from '@ngx-translate/core';

const PAUSE = 400;

/** Takes a text to search for, and says when the user has paused typing. */
@Component({
  selector: 'app-search-bar',
  imports: [IonIcon, TranslatePipe],
  templateUrl: './search-bar.component.html',
  styleUrl: './search-bar.component.scss',
})
export class SearchBar implements OnDestroy {
  readonly query = model('');
  /** A key. */
  readonly placeholder = input('SEARCH_TITLE');
  readonly searched = output();
  readonly cleared = output();

  private readonly field = viewChild.required<ElementRef<HTMLInputElement>>('field');
  private pause?: ReturnType<typeof setTimeout>;

  ngOnDestroy(): void {
    clearTimeout(this.pause);
  }

  focus(): void {
    this.field().nativeElement.focus();
  }

  /** Forgets the text; nothing is searched for any more. */
  reset(): void {
    clearTimeout(this.pause);
    this.query.set('');
  }

  protected type(text: string): void {
    this.query.set(text);
    clearTimeout(this.pause);
    this.pause = setTimeout(() => this.searched.emit(), PAUSE);
  }

  protected clear(): void {
    this.reset();
    this.focus();
    this.cleared.emit();
  }
}
