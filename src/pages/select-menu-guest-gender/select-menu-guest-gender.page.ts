import { Component } from '@angular/core';

/** Which guests a host invites. */
@Component({ selector: 'page-select-menu-guest-gender', template: '' })
export class SelectMenuGuestGenderPage {
  preSelect?: string;
}
