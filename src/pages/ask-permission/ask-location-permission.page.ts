import { Component, inject } from '@angular/core';
import { LocationAccess } from '../../consumer/services/device/location-access';
import { closePage } from '../../navigation/close-page';
import { PermissionRequest } from './permission-request.component';

/** Uncalled: asks for the customer's position on a page of its own. */
@Component({
  selector: 'page-ask-location-permission',
  imports: [PermissionRequest],
  template: `
    <permission-request
      picture="illustration-location.svg"
      heading="TURN_ON_LOCATION!"
      text="PLEASE_ALLOW_US_TO_LOCATION_TEXT"
      button="ALLOW_ACCESS"
      lastButton="ALLOW_ACCESS"
      (asked)="ask()"
      (skipped)="close()"
    />
  `,
})
export class AskLocationPermissionPage {
  /** Learns how the request ended; not if the user skips it. */
  callBackParams!: (status: 'OK' | 'ERROR') => void;

  protected readonly close = closePage();
  private readonly location = inject(LocationAccess);

  protected async ask(): Promise<void> {
    this.callBackParams(await this.location.askLocationPermission(true));
    await this.close();
  }
}
