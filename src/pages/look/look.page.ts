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
import { type LanguageCode, Languages } from '../../languages/languages';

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
    TranslatePipe,
  ],
  templateUrl: './look.page.html',
  styleUrl: './look.page.scss',
})
export class LookPage {
  protected quantity = 1;

  private readonly languages = inject(Languages);

  protected use(language: LanguageCode): Promise<void> {
    return this.languages.use(language);
  }
}
