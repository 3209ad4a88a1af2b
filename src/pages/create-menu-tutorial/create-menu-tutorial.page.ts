import { Component } from '@angular/core';

/** How a menu is made, in five slides. */
@Component({ selector: 'page-create-menu-tutorial', template: '' })
export class CreateMenuTutorialPage {}
