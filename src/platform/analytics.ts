/*
 * Reports screens, events and the user's id to Firebase; in a sandbox build screens and events go
 * to sendToSandbox instead, and the other calls do nothing. Outside the sandbox each report awaits
 * firebase(), which loads the code and sets up the app before a service is asked for.
 */
import { Injectable } from '@angular/core';
import { settings } from '../settings/settings';
import { sendToSandbox } from './telemetry';

type EventValues = Record<string, string | number | boolean>;

/** The analytics service. Its code is fetched with the first report. */
@Injectable({ providedIn: 'root' })
export class Analytics {
  async setCurrentScreen(name: string): Promise<void> {
    if (SANDBOX) return sendToSandbox('screen', name);
    return this.log('screen_view', { firebase_screen: name });
  }

  async logEvent(name: string, action: string, details: EventValues = {}): Promise<void> {
    if (SANDBOX) return sendToSandbox('event', name, action);
    // An "action" among the details would replace the argument, as it is spread later.
    return this.log(name, { action, ...details });
  }

  async setUserId(id: string): Promise<void> {
    if (SANDBOX) return;
    const { getAnalytics, setUserId } = await this.firebase();
    setUserId(getAnalytics(), id);
  }

  /** From now on the service measures by itself how long pages and requests take. */
  async measurePerformance(): Promise<void> {
    if (SANDBOX) return;
    await this.firebase();
    const { getPerformance } = await import('firebase/performance');
    getPerformance();
  }

  private async log(event: string, values: EventValues): Promise<void> {
    const { getAnalytics, logEvent } = await this.firebase();
    logEvent(getAnalytics(), event, values);
  }

  private async firebase() {
    const [{ getApps, initializeApp }, analytics] = await Promise.all([
      import('firebase/app'),
      import('firebase/analytics'),
    ]);
    // Runs with each report, but the app is set up once. Nothing is awaited between check and
    // setup, so simultaneous reports can't both do it.
    if (getApps().length === 0) initializeApp(settings.firebase);
    return analytics;
  }
}
