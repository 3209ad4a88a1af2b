import { Component } from '@angular/core';

@Component({ selector: 'map', template: 'Hello World' })
export class MapComponent {}
