import { Injectable, inject } from '@angular/core';
import { RootNav } from '../../../navigation/root-nav';
import { UserService } from '../user.service';
import { StartUpProgress } from './start-up-progress';

export type SwitchingText = 'SWITCHING_TO_HOST_MODE' | 'SWITCHING_TO_GUEST_MODE' | 'SWITCHING_TO_HOME_CHEF';

/** What ends in a new start-up: a change of mode, of language, of account. */
@Injectable({ providedIn: 'root' })
export class Restarts {
  private readonly srvUser = inject(UserService);
  private readonly rootNav = inject(RootNav);
  private readonly progress = inject(StartUpProgress);

  /** Between customer and host mode. Rejects, with the mode as it was, when the choice cannot be saved. */
  async switchMode(isHostModeOn: boolean, switchingText: SwitchingText): Promise<void> {
    const user = this.srvUser.get();
    const before = user.isHostModeOn;
    user.isHostModeOn = isHostModeOn;
    try {
      await this.srvUser.set(user);
    } catch (error) {
      user.isHostModeOn = before;
      throw error;
    }
    await this.rootNav.stack.setRoot('InitializingPage', { swtiching: { isSwitching: true, switchingText } });
    this.progress.tryAgain();
  }
}
