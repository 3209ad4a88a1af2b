/*
 * Shows the icons, illustrations, blocks and components of the app on one page and lets the
 * language be changed while looking at them. The chosen language is kept in a field, which is also
 * handed on when the dialogs page is opened. Each change goes through `use`, which first switches
 * the app, then renews the constant texts, and only then updates the field that the template
 * reads.
 */
import { Component, inject } from '@angular/core';
import { IonButton, IonButtons, IonContent, IonHeader, IonIcon, IonTitle, IonToolbar } from '@ionic/angular';
import { TranslatePipe } from '@ngx-translate/core';
import { Texts } from '../../consumer/services/menus/texts';
import { type LanguageCode, Languages } from '../../languages/languages';
import { NavStack } from '../../navigation/nav-stack';
import { ICONS } from '../../theme/icons';
import { LookBlocks } from './look-blocks.component';
import { LookComponents } from './look-components.component';

/** Shows the theme and the shared components with their states, in sandbox builds only. */
@Component({
  selector: 'app-look-page',
  imports: [
    IonButton,
    IonButtons,
    IonContent,
    IonHeader,
    IonIcon,
    IonTitle,
    IonToolbar,
    LookBlocks,
    LookComponents,
    TranslatePipe,
  ],
  templateUrl: './look.page.html',
  styleUrl: './look.page.scss',
})
export class LookPage {
  protected language: LanguageCode = 'en';
  protected quantity = 1;
  /**
   * Taken from the icon set itself, so an icon added there appears here without a change to this
   * page.
   */
  protected readonly icons = Object.keys(ICONS);
  protected readonly illustrations = [
    'orders',
    'messages',
    'kitchens',
    'notifications',
    'cash',
    'location',
    'request-pending',
    'delivered',
    'checked-in',
    'cancelled',
    'nothing-nearby',
  ];

  private readonly languages = inject(Languages);
  private readonly texts = inject(Texts);
  private readonly stack = inject(NavStack);

  constructor() {
    // The constant texts are made once at the start too, because `use` renews them only after a
    // change of language.
    this.texts.translatedConstants();
  }

  protected openDialogs(): void {
    // The dialogs page sets the app to its own language when it starts, and that is 'en' by
    // default. Without this parameter, opening it from an Arabic page would turn the app back to
    // English.
    void this.stack.push('TryDialogsPage', { language: this.language });
  }

  protected async use(language: LanguageCode): Promise<void> {
    // Must be finished before the texts are made, or they would be built in the language that is
    // being left. If it rejects, the two lines below do not run and the field keeps the old
    // language.
    await this.languages.use(language);
    this.texts.translatedConstants();
    this.language = language; // the texts of pipes are made anew with their components
  }
}
