/** The device as the server registers it for pushes. */
export interface IDeviceRecord {
  deviceToken: string | null;
  appVersion: string | null;
  appVersionCode: string | null;
  osVersion: string | null;
  voipToken: string | null;
  deviceModel: string | null;
  deviceChannel: string | null;
  deviceUuid: string | null;
}
