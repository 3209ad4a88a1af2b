import { Injectable, inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { Overlays } from '../navigation/overlays';
import { Profile } from './profile';

/** Latitude and longitude. */
export type Point = [number, number];

/** Addresses that open the app where it is installed, else its web site. */
const APPS = {
  'Apple Maps': (from: Point, to: Point) => `https://maps.apple.com/?dirflg=d&saddr=${from}&daddr=${to}`,
  'Google Maps': (from: Point, to: Point) =>
    `https://www.google.com/maps/dir/?api=1&travelmode=driving&origin=${from}&destination=${to}`,
  Waze: (_from: Point, to: Point) => `https://waze.com/ul?navigate=yes&ll=${to}`,
};

/** The apps that lead a driver to a place. */
@Injectable({ providedIn: 'root' })
export class NavigationApps {
  private readonly overlays = inject(Overlays);
  private readonly translate = inject(TranslateService);
  private readonly profile = inject(Profile);

  /** Lets the user choose the app. */
  async navigate(from: Point, to: Point, destinationName: string): Promise<void> {
    const apps = Object.entries(APPS).filter(([name]) => name !== 'Apple Maps' || this.profile.isIos);
    await this.overlays.actionSheet({
      header: this.translate.instant('SELECT_APP_NAVIGATION'),
      subHeader: destinationName,
      buttons: [
        ...apps.map(([text, addressOf]) => ({
          text,
          // Within the tap: iPhones block what opens later.
          handler: () => void window.open(addressOf(from, to), '_blank', 'noopener'),
        })),
        { text: this.translate.instant('CANCEL'), role: 'cancel' },
      ],
    });
  }
}
