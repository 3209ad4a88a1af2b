import { Injectable, inject } from '@angular/core';
import { Popovers } from '../../../navigation/popovers';
import type { PopoverSlot } from '../../../pages/popover/popover.page';
import type { IUser, IUserConfig } from '../../interfaces/user';
import { UserService } from '../state/user.service';

type FlagOf<T> = { [Name in keyof T]: T[Name] extends boolean | null ? Name : never }[keyof T];

/** Opens PopoverPage beside a control. A hint that was closed, by whatever means, counts as seen. */
@Injectable({ providedIn: 'root' })
export class PopoverService {
  private readonly popovers = inject(Popovers);
  private readonly srvUser = inject(UserService);

  /** Explains a control, with a translated text, and sets a flag of the user's `showPopover` afterwards. */
  showPopover(anchor: Element, flagName?: FlagOf<IUser['showPopover']>, text = ''): Promise<void> {
    return this.explain(anchor, text, flagName && ((user) => (user.showPopover[flagName] = true)));
  }

  /** The same with a flag of the user's `config`. */
  showScanPopover(anchor: Element, flagName?: FlagOf<IUserConfig>, text = ''): Promise<void> {
    return this.explain(anchor, text, flagName && ((user) => (user.config[flagName] = true)));
  }

  /** Calls back with the position of the chosen slot, or with nothing. */
  async showTimeSelector(
    anchor: Element,
    menuSlots: PopoverSlot[],
    callback?: (index?: number) => void,
  ): Promise<void> {
    const index = await this.popovers.open('PopoverPage', anchor, { menuSlots });
    callback?.(index);
  }

  private async explain(anchor: Element, text: string, markAsSeen?: (user: IUser) => void): Promise<void> {
    await this.popovers.open('PopoverPage', anchor, { text });
    if (!markAsSeen) return;
    const user = this.srvUser.get();
    markAsSeen(user);
    await this.srvUser.save(); // at worst the hint comes again
  }
}
