import { Component, computed, input } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe } from '@ngx-translate/core';
import { listedRules, notesIn } from '../../consumer/components/house-rules-about/listed-rules';
import type { IHouseRule } from '../../consumer/interfaces/house-rule';
import { StringManipulatePipe } from '../../consumer/pipes/string-manipulate.pipe';

const TEXTS = {
  RULE: {
    heading: 'REVIEWS_KITCHEN_RULES',
    introduction: 'HERE_ARE_SOME_GUIDLINE_TO_FOLLOW_KITCHENS_RULE',
    notes: 'ADDITIONAL_RULES',
  },
  ABOUT: {
    heading: 'ABOUT_KITCHEN_NAME',
    introduction: 'HERE_ARE_SOME_GUIDLINE_TO_FOLLOW_KITCHENS_ABOUT',
    notes: 'ADDITIONAL_NOTES',
  },
};

/** One group of a kitchen's house rules: what holds, what doesn't, and what the host wrote below. */
@Component({
  selector: 'rules-checklist',
  imports: [IonIcon, StringManipulatePipe, TranslatePipe],
  template: `
    <h2 class="title">{{ texts().heading | stringManipulate: [{ name: name() }] }}</h2>
    <p class="soft">{{ texts().introduction | stringManipulate: [{ name: name() }] }}</p>
    <ul class="ticks">
      @for (rule of listed(); track rule.id) {
        <li [class.no]="!rule.value">
          <ion-icon
            [name]="rule.value ? 'checkmark-outline' : 'close-outline'"
            [attr.aria-label]="(rule.value ? 'YES' : 'NO') | translate"
          />{{ rule.label | translate }}
        </li>
      }
    </ul>
    @if (notes(); as text) {
      <hr />
      <h3 class="heading">{{ 'ADDITIONAL_REQ' | translate }}</h3>
      <p class="notes">
        <span dir="auto">{{ text }}</span>
      </p>
    }
  `,
  styles: `
    :host {
      display: grid;
      gap: var(--space-3);
      padding-block: var(--space-4);
    }
    hr {
      inline-size: 100%;
      block-size: 1px;
      margin-block: var(--space-3);
      background: var(--line);
    }
    .notes {
      white-space: pre-line;
    }
  `,
})
export class RulesChecklistComponent {
  readonly group = input.required<'RULE' | 'ABOUT'>();
  /** Of the kitchen. */
  readonly name = input<string>();
  readonly rules = input<IHouseRule[]>([]);

  protected readonly texts = computed(() => TEXTS[this.group()]);
  protected readonly listed = computed(() => listedRules(this.rules(), this.group()));
  protected readonly notes = computed(() => notesIn(this.rules(), this.group(), this.texts().notes));
}
