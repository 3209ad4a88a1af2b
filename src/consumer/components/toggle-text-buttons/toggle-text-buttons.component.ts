import {
  Component,
  type ElementRef,
  type OnChanges,
  type SimpleChanges,
  afterNextRender,
  input,
  output,
  signal,
  viewChildren,
} from '@angular/core';

interface ToggleTextButton {
  text: string;
  isActivated?: boolean;
  badge?: number;
  /** Distance from the start of the row in pixels, written by the component. */
  marginleft?: number;
}

type ToggleColor = 'transparent' | 'gray' | 'green' | 'red' | 'blue' | 'dark' | 'orange';

/** Uncalled: text buttons of which one is selected, with a highlight that slides to it. */
@Component({
  selector: 'toggle-text-buttons',
  templateUrl: './toggle-text-buttons.component.html',
  styleUrl: './toggle-text-buttons.component.scss',
})
export class ToggleTextButtonsComponent implements OnChanges {
  /** The page's own records: the selection lives in them. */
  readonly buttons = input<ToggleTextButton[]>([]);
  readonly bgColor = input<ToggleColor>('gray');
  readonly activeColor = input<ToggleColor>('dark');
  /** "%" makes all buttons equally wide. */
  readonly btnWidth = input('');
  /** {action: "SWITCH_TAB", data: index} selects a button. Each command needs a record of its own. */
  readonly actionInput = input<{ action: string; data: number } | null>();
  readonly onChange = output<number>();

  protected readonly highlight = signal<{ start: number; width: number } | undefined>(undefined);

  private readonly elements = viewChildren<ElementRef<HTMLElement>>('button');
  private widths: number[] = [];

  constructor() {
    afterNextRender({ read: () => this.measure() });
  }

  ngOnChanges(changes: SimpleChanges) {
    const command = changes['actionInput'] && this.actionInput();
    if (command?.action === 'SWITCH_TAB') this.changeIndex(command.data);
  }

  protected changeIndex(index: number): void {
    if (this.buttons().findIndex((button) => button.isActivated) === index) return;
    this.buttons().forEach((button, at) => (button.isActivated = at === index));
    if (!this.buttons()[index]) return;
    this.moveHighlight(index);
    this.onChange.emit(index);
  }

  private measure(): void {
    this.widths = this.elements().map((element) => Math.round(element.nativeElement.getBoundingClientRect().width));
    let start = 0;
    this.buttons().forEach((button, index) => {
      button.marginleft = start;
      start += this.widths[index];
      if (button.isActivated) this.moveHighlight(index);
    });
  }

  private moveHighlight(index: number): void {
    const start = this.buttons()[index].marginleft;
    if (start !== undefined) this.highlight.set({ start, width: this.widths[index] });
  }
}
