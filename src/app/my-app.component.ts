import { type AfterViewInit, Component, inject, viewChild } from '@angular/core';
import { IonApp } from '@ionic/angular/ion-app';
import { IonNav } from '@ionic/angular/ion-nav';
import { Languages } from '../languages/languages';
import { BackKey } from '../navigation/back-key';
import { NavStack } from '../navigation/nav-stack';
import { RootNav } from '../navigation/root-nav';
import { pageInAddress } from './open-by-address';

@Component({
  selector: 'app-root',
  imports: [IonApp, IonNav, NavStack],
  // Ionic looks for this id to hide the pages from screen readers while a modal is open.
  template: `<ion-app><ion-nav navStack id="ion-view-container-root" /></ion-app>`,
})
export class MyApp implements AfterViewInit {
  private readonly stack = viewChild.required(NavStack);
  private readonly rootNav = inject(RootNav);
  private readonly backKey = inject(BackKey);
  private readonly languages = inject(Languages);

  async ngAfterViewInit() {
    this.rootNav.stack = this.stack();
    this.backKey.listen();
    const asked = SANDBOX ? pageInAddress() : undefined;
    await this.languages.use('en');
    await this.rootNav.stack.setRoot(asked?.name ?? 'InitializingPage', asked?.params);
  }
}
