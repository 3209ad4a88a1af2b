/*
 * Plays the permission system of a phone in a browser. A request shows a dialog unless a final
 * answer is kept already, and its result goes into one JSON record in the phone's memory, keyed by
 * permission. Status and the settings sheet read that same record, so a switch changed there
 * decides later requests.
 */
import { Injectable, inject } from '@angular/core';
import { TranslateService } from '@ngx-translate/core';
import { Overlays } from '../../navigation/overlays';
import type { Permission, PermissionAnswer, PermissionKeeper, PermissionStatus } from '../permissions';
import { Profile } from '../profile';
import { remember, remembered } from './phone-memory';
import { SettingsSheet, type Switch } from './settings-sheet.component';

const ANSWERS = 'permissions';

/** Asks as a phone does: once on iOS, twice on Android. */
@Injectable({ providedIn: 'root' })
export class EmulatedPermissions implements PermissionKeeper {
  private readonly overlays = inject(Overlays);
  private readonly translate = inject(TranslateService);
  private readonly isIos = inject(Profile).isIos;
  /**
   * Questions that are still open. An entry goes once its question settles, even if it failed, so
   * that the next request starts afresh.
   */
  private readonly questions = new Map<Permission, Promise<PermissionAnswer>>();

  async status(permission: Permission): Promise<PermissionStatus> {
    const answer = this.answers()[permission];
    // Both refusals look alike here; only a request tells whether the phone would ask again.
    return answer === 'denied_always' ? 'denied' : (answer ?? 'not_determined');
  }

  /** Who asks again before the user has answered waits for the same answer. */
  request(permission: Permission): Promise<PermissionAnswer> {
    const question = this.questions.get(permission) ?? this.ask(permission);
    this.questions.set(permission, question);
    return question.finally(() => this.questions.delete(permission));
  }

  async openSettings(): Promise<void> {
    const allowed = Object.entries(this.answers()).filter(([, answer]) => answer === 'authorized');
    const on = new Set(allowed.map(([name]) => name));
    // The phone's own switch counts as on until it is turned off, so it may have no kept answer to
    // be found above.
    if (await this.isLocationOn()) on.add('phone');
    // Switching off is final: a later request returns denied_always without a dialog.
    const change = (name: Switch, isOn: boolean) => this.keep(name, isOn ? 'authorized' : 'denied_always');
    // The app comes to the front again, which a browser tells in this way.
    const comeBack = () => document.dispatchEvent(new Event('visibilitychange'));
    // Not awaited: the caller gets its promise back while the sheet is still open, and learns of
    // its closing by the event.
    void this.overlays.sheet(SettingsSheet, this.translate.instant('SETTINGS'), { on, change }).then(comeBack);
  }

  async isLocationOn(): Promise<boolean> {
    return this.answers().phone !== 'denied_always';
  }

  openLocationSettings(): Promise<void> {
    return this.openSettings();
  }

  private async ask(permission: Permission): Promise<PermissionAnswer> {
    const earlier = this.answers()[permission];
    // A plain denied falls through, which gives Android its second question.
    if (earlier === 'authorized' || earlier === 'denied_always') return earlier;

    const text = (key: string) => this.translate.instant(key);
    const name = permission.toUpperCase();
    const question = { header: text(`PHONE_ASKS_FOR_${name}`), message: text(`WHY_${name}`) };
    const allowed = await this.overlays.confirm(question, text('DO_NOT_ALLOW'), text('ALLOW_PERMISSION'));
    // A first no on Android finds nothing earlier and gives denied; the second finds denied and
    // gives denied_always. On iOS the first no is final.
    const answer = allowed ? 'authorized' : this.isIos || earlier ? 'denied_always' : 'denied';
    this.keep(permission, answer);
    return answer;
  }

  private answers(): Partial<Record<Switch, PermissionAnswer>> {
    const kept = JSON.parse(remembered(ANSWERS) ?? '{}');
    // Only iOS lets the user decide about notifications before the first one comes.
    return this.isIos ? kept : { notifications: 'authorized', ...kept };
  }

  private keep(name: Switch, answer: PermissionAnswer): void {
    // Writes the whole record anew, so the answers for the other names must be merged in.
    remember(ANSWERS, JSON.stringify({ ...this.answers(), [name]: answer }));
  }
}
