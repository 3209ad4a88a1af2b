import { NgTemplateOutlet } from '@angular/common';
import { Component, type OnInit, input, linkedSignal } from '@angular/core';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe } from '@ngx-translate/core';
import { parseJson } from '../../../base/texts';
import type { IHouseRule } from '../../interfaces/house-rule';
import { StringManipulatePipe } from '../../pipes/string-manipulate.pipe';
import { listedRules, notesIn } from './listed-rules';

interface PlaceWithRules {
  name?: string;
  businessName?: string;
  /** JSON text of a list of `IHouseRule`. */
  businessRules: string;
  /** That list: other screens read it from here. */
  parseBusinessRules?: IHouseRule[];
}

interface Section {
  heading: string;
  introduction: string;
  rules: IHouseRule[];
  /** What the host wrote below the rules. */
  notes?: string;
}

/** Uncalled: a kitchen's house rules and what there is to know about its dining room. */
@Component({
  selector: 'house-rules-about',
  imports: [IonIcon, NgTemplateOutlet, StringManipulatePipe, TranslatePipe],
  templateUrl: './house-rules-about.component.html',
  styleUrl: './house-rules-about.component.scss',
})
export class HouseRulesAboutComponent implements OnInit {
  readonly place = input.required<PlaceWithRules>();
  /** Both sections start closed, and a tap opens and closes them. */
  readonly isCollapseRules = input(false);

  protected rules!: Section;
  protected about!: Section;
  protected readonly isHideRules = linkedSignal(() => this.isCollapseRules());
  protected readonly isHideAbout = linkedSignal(() => this.isCollapseRules());

  ngOnInit() {
    const rules = parseJson<IHouseRule[]>(this.place().businessRules) ?? [];
    this.place().parseBusinessRules = rules;
    this.rules = {
      heading: 'REVIEW_KITCHEN_RULES',
      introduction: 'HERE_ARE_SOME_GUIDLINE_TO_FOLLOW_KITCHENS_RULE',
      rules: listedRules(rules, 'RULE'),
      notes: notesIn(rules, 'RULE', 'ADDITIONAL_RULES'),
    };
    this.about = {
      heading: 'ABOUT_DINING_ROOM',
      introduction: 'HERE_ARE_SOME_GUIDLINE_TO_FOLLOW_KITCHENS_ABOUT',
      rules: listedRules(rules, 'ABOUT'),
      notes: notesIn(rules, 'ABOUT', 'ADDITIONAL_NOTES'),
    };
  }

  protected showHide(section: 'rules' | 'about'): void {
    if (!this.isCollapseRules()) return;
    (section === 'rules' ? this.isHideRules : this.isHideAbout).update((hidden) => !hidden);
  }
}
