import { Component } from '@angular/core';
import { IonIcon } from '@ionic/angular';
import { PhotoDirective } from '../../consumer/components/photo/photo.directive';
import { PortraitComponent } from '../../consumer/components/photo/portrait.component';

/** What pages are put together from, beside the components of the theme. */
@Component({
  selector: 'app-look-blocks',
  imports: [IonIcon, PhotoDirective, PortraitComponent],
  templateUrl: './look-blocks.component.html',
  styleUrl: './look.page.scss',
})
export class LookBlocks {}
