import { Component, type OnDestroy, type OnInit, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { TranslatePipe } from '@ngx-translate/core';
import { Languages } from '../../../languages/languages';
import { GoogleAnalyticsService } from '../../services/device/google-analytics.service';
import { SharedService } from '../../services/state/shared.service';
import { StartUpProgress } from '../../services/state/start-up-progress';

interface Switching {
  isSwitching: boolean;
  /** Key of the text that tells where the app is going. */
  switchingText: string;
}

/** Stands on the screen while the app starts or starts again, and offers to try again when that failed. */
@Component({
  selector: 'app-initializing-page',
  imports: [IonContent, TranslatePipe],
  templateUrl: './initializing.page.html',
  styleUrl: './initializing.page.scss',
  host: { class: 'dark-top' },
})
export class InitializingPage implements OnInit, OnDestroy {
  swtiching?: Switching;

  protected isReq = true;
  protected progress: unknown;
  protected readonly languages = inject(Languages);

  private readonly ga = inject(GoogleAnalyticsService);
  private readonly srvShared = inject(SharedService);
  private readonly inititalizing = inject(StartUpProgress);
  private readonly $PageActions = this.srvShared.$PageActions.subscribe(({ action, data }) => {
    this.progress = data;
    if (action === 'INITIALIZATION_START') this.isReq = true;
    if (action === 'INITIALIZATION_STOP') {
      this.isReq = false;
      this.isAskedAgain = false;
    }
  });
  private isAskedAgain = false;

  ngOnInit(): void {
    this.ga.trackView('InitializingPage');
  }

  ionViewDidEnter(): void {
    document.getElementById('first-picture')?.remove();
  }

  ngOnDestroy(): void {
    this.unsubEvents();
  }

  /** Further taps do nothing until the run that the first one started has ended. */
  protected tryAgain(): void {
    if (this.isAskedAgain) return;
    this.isAskedAgain = true;
    this.inititalizing.tryAgain();
  }

  private unsubEvents(): void {
    this.$PageActions.unsubscribe();
  }
}
