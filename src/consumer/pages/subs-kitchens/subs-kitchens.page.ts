import { Component } from '@angular/core';

/** Uncalled: reserved for the kitchens that a customer follows. */
@Component({
  selector: 'page-subs-kitchens',
  template: `<header class="page-head"><h1 class="strong">subs-kitchens</h1></header>`,
})
export class SubsKitchensPage {}
