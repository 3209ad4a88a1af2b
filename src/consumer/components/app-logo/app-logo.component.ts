import { Component } from '@angular/core';

/** The name of the app with its mark. */
@Component({
  selector: 'app-logo',
  host: { class: 'logo' },
  template: `
    <svg viewBox="0 0 32 32" fill="currentColor" aria-hidden="true">
      <path
        d="M14.1 3.3a3.2 3.2 0 0 1 3.8 0l10.3 8a2.1 2.1 0 0 1-2.6 3.3L16 7.2l-9.6 7.4a2.1 2.1 0 0 1-2.6-3.3zM5.2 17.5h21.6c.9 0 1.6.8 1.5 1.7C27.6 25 22.5 29 16 29S4.4 25 3.7 19.2c-.1-.9.6-1.7 1.5-1.7z"
      /></svg
    >Kitchnest
  `,
})
export class AppLogo {}
