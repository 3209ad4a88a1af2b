/*
 * Translates the answers of the Capacitor plugins into the app's own permission states and opens
 * the phone's settings pages. HOLDERS does the plugin calls: with true it asks the user, with
 * false it only looks. status and request then read the same state differently, since a refusal
 * means more once the user has been asked.
 */
import { Injectable } from '@angular/core';
import { Camera } from '@capacitor/camera';
import { registerPlugin } from '@capacitor/core';
import { Geolocation } from '@capacitor/geolocation';
import { PushNotifications } from '@capacitor/push-notifications';
import type { Permission, PermissionAnswer, PermissionKeeper, PermissionStatus } from './permissions';

interface Settings {
  open(
    page:
      | { optionAndroid: 'application_details'; optionIOS: 'app' }
      | { optionAndroid: 'location'; optionIOS: 'locationServices' },
  ): Promise<unknown>;
}

/** The native half of capacitor-native-settings is all that is needed of it. */
const Settings = registerPlugin<Settings>('NativeSettings');

/** The plugin that holds each permission, and the permission's name there. */
const HOLDERS = {
  // "location" is denied on an Android whose user allows an approximate position only.
  location: async (ask: boolean) =>
    (await (ask ? Geolocation.requestPermissions() : Geolocation.checkPermissions())).coarseLocation,
  notifications: async (ask: boolean) =>
    (await (ask ? PushNotifications.requestPermissions() : PushNotifications.checkPermissions())).receive,
  // The request names one permission because the plugin holds two, and the user should not be
  // asked for the photos as well.
  camera: async (ask: boolean) =>
    (await (ask ? Camera.requestPermissions({ permissions: ['camera'] }) : Camera.checkPermissions())).camera,
  photos: async (ask: boolean) =>
    (await (ask ? Camera.requestPermissions({ permissions: ['photos'] }) : Camera.checkPermissions())).photos,
};

/** The plugin's code for a phone that measures no position. */
const LOCATION_IS_OFF = 'OS-PLUG-GLOC-0007';

/**
 * "limited" is the answer when the user shares only some photos.
 */
const GRANTED = ['granted', 'limited'];

@Injectable({ providedIn: 'root' })
export class DevicePermissions implements PermissionKeeper {
  async status(permission: Permission): Promise<PermissionStatus> {
    const state = await HOLDERS[permission](false);
    if (GRANTED.includes(state)) return 'authorized';
    // A state such as "prompt-with-rationale" counts as denied here, though the phone may still
    // ask.
    return state === 'prompt' ? 'not_determined' : 'denied';
  }

  async request(permission: Permission): Promise<PermissionAnswer> {
    const state = await HOLDERS[permission](true);
    if (GRANTED.includes(state)) return 'authorized';
    // Still "denied" right after asking means the phone won't ask again; other states leave room
    // for another try.
    return state === 'denied' ? 'denied_always' : 'denied';
  }

  async openSettings(): Promise<void> {
    await Settings.open({ optionAndroid: 'application_details', optionIOS: 'app' });
  }

  async isLocationOn(): Promise<boolean> {
    try {
      // The answer itself is ignored: what counts is whether the call fails. status('location')
      // makes the same call, so it rejects while positioning is off.
      await Geolocation.checkPermissions();
      return true;
    } catch (error) {
      if ((error as { code?: string }).code === LOCATION_IS_OFF) return false;
      throw error;
    }
  }

  async openLocationSettings(): Promise<void> {
    await Settings.open({ optionAndroid: 'location', optionIOS: 'locationServices' });
  }
}
