/*
 * Offers three choices of gender and closes with the one selected at that moment. The selection
 * starts as 'male', gives way to the opener's preSelect if there is one, and then follows the
 * taps.
 */
import { Component, type OnInit } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonIcon } from '@ionic/angular/ion-icon';
import { TranslatePipe } from '@ngx-translate/core';
import { PageHead } from '../../consumer/components/page-head/page-head.component';
import { closePage } from '../../navigation/close-page';
import type { PageAnswer } from '../../navigation/pages';

const GENDERS = [
  { value: 'male', caption: 'MALE', people: ['omar'] },
  { value: 'female', caption: 'FEMALE', people: ['sara'] },
  { value: 'any', caption: 'ANY', people: ['omar', 'sara'] },
];

/** Uncalled: which guests a host invites. Hands back their gender. */
@Component({
  selector: 'page-select-menu-guest-gender',
  imports: [IonContent, IonIcon, PageHead, TranslatePipe],
  templateUrl: './select-menu-guest-gender.page.html',
  styleUrl: './select-menu-guest-gender.page.scss',
})
export class SelectMenuGuestGenderPage implements OnInit {
  /**
   * Read once, in ngOnInit, so a later change has no effect. It isn't compared with GENDERS: an
   * unknown value is handed back as it is unless the user taps another.
   */
  preSelect?: string;

  protected readonly genders = GENDERS;
  protected selectedGender = 'male';
  protected readonly close = closePage<PageAnswer<'SelectMenuGuestGenderPage'>>();

  ngOnInit(): void {
    // An empty string counts as no preselection and leaves 'male'.
    if (this.preSelect) this.selectedGender = this.preSelect;
  }

  protected selectGender(gender: string): void {
    this.selectedGender = gender;
  }

  protected done(): void {
    void this.close(this.selectedGender);
  }
}
