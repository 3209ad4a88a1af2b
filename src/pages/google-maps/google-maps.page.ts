import { Component, type OnInit, inject } from '@angular/core';
import { Maps } from '../../consumer/services/device/maps';

/** Uncalled: has the maps script and room for a map. */
@Component({
  selector: 'page-google-maps',
  template: `<div></div>`,
  styles: `
    div {
      position: absolute;
      inset: 0;
      background: var(--surface-sunken);
    }
  `,
})
export class GoogleMapsPage implements OnInit {
  /** "VIEW_ON_MAP" or nothing. */
  action = '';

  private readonly maps = inject(Maps);

  ngOnInit() {
    this.maps.checkGoogle(() => undefined);
  }
}
