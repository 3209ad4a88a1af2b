import { Injectable } from '@angular/core';
import { settings } from '../settings/settings';
import { sendToSandbox } from './telemetry';

/** The analytics service. Its code is fetched with the first report. */
@Injectable({ providedIn: 'root' })
export class Analytics {
  async setCurrentScreen(name: string): Promise<void> {
    if (SANDBOX) return sendToSandbox('screen', name);
    return this.log('screen_view', { firebase_screen: name });
  }

  async logEvent(name: string, action: string): Promise<void> {
    if (SANDBOX) return sendToSandbox('event', name, action);
    return this.log(name, { action });
  }

  async setUserId(id: string): Promise<void> {
    if (SANDBOX) return;
    const { getAnalytics, setUserId } = await this.firebase();
    setUserId(getAnalytics(), id);
  }

  private async log(event: string, values: Record<string, string>): Promise<void> {
    const { getAnalytics, logEvent } = await this.firebase();
    logEvent(getAnalytics(), event, values);
  }

  private async firebase() {
    const [{ getApps, initializeApp }, analytics] = await Promise.all([
      import('firebase/app'),
      import('firebase/analytics'),
    ]);
    if (getApps().length === 0) initializeApp(settings.firebase);
    return analytics;
  }
}
