import { Component, inject } from '@angular/core';
import {
  IonButton,
  IonButtons,
  IonChip,
  IonContent,
  IonHeader,
  IonIcon,
  IonInput,
  IonInputPasswordToggle,
  IonItem,
  IonLabel,
  IonSearchbar,
  IonSegment,
  IonSegmentButton,
  IonTitle,
  IonToolbar,
} from '@ionic/angular';
import { TranslatePipe } from '@ngx-translate/core';
import { Texts } from '../../consumer/services/shared/texts';
import { type LanguageCode, Languages } from '../../languages/languages';
import { LookComponents } from './look-components.component';

/** Shows the theme and the shared components with their states, in sandbox builds only. */
@Component({
  selector: 'app-look-page',
  imports: [
    IonButton,
    IonButtons,
    IonChip,
    IonContent,
    IonHeader,
    IonIcon,
    IonInput,
    IonInputPasswordToggle,
    IonItem,
    IonLabel,
    IonSearchbar,
    IonSegment,
    IonSegmentButton,
    IonTitle,
    IonToolbar,
    LookComponents,
    TranslatePipe,
  ],
  templateUrl: './look.page.html',
  styleUrl: './look.page.scss',
})
export class LookPage {
  protected language: LanguageCode = 'en';
  protected quantity = 1;

  private readonly languages = inject(Languages);
  private readonly texts = inject(Texts);

  constructor() {
    this.texts.translatedConstants();
  }

  protected async use(language: LanguageCode): Promise<void> {
    await this.languages.use(language);
    this.texts.translatedConstants();
    this.language = language; // the texts of pipes are made anew with their components
  }
}
