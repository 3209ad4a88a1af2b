import { Component } from '@angular/core';

/** Uncalled: holds the place of a map. */
@Component({ selector: 'map', template: 'Hello World' })
export class MapComponent {}
