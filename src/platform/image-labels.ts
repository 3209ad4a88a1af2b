/*
 * Asks AWS for the labels of a photo, without a server of the app's in between. The log-in takes
 * two steps: an identity is created from the pool, then exchanged for temporary credentials. These
 * stay in memory, and each detection signs its request with them, so logIn must have finished
 * first.
 */
import { HttpClient } from '@angular/common/http';
import { Injectable, inject } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { settings } from '../settings/settings';
import { type AwsCredentials, authorization } from './aws-signature';
import { base64Of } from './base64';

const MOST_LABELS = 5;
const JSON_TYPE = 'application/x-amz-json-1.1';

/** Uncalled: finds out what a photo shows. Anyone may ask, after an anonymous log-in. */
@Injectable({ providedIn: 'root' })
export class ImageLabels {
  private readonly http = inject(HttpClient);
  private credentials?: AwsCredentials;

  async logIn(): Promise<void> {
    const { IdentityId } = await this.identity<{ IdentityId: string }>('GetId', {
      IdentityPoolId: settings.imageLabels.identityPoolId,
    });
    const reply = await this.identity<{ Credentials: AwsCredentials }>('GetCredentialsForIdentity', { IdentityId });
    this.credentials = reply.Credentials;
  }

  /** Names of what the picture shows. Rejects without a log-in. */
  async detect(picture: Blob): Promise<string[]> {
    if (!this.credentials) throw new Error('Not logged in');
    const { region } = settings.imageLabels;
    const host = `rekognition.${region}.amazonaws.com`;
    // Made into text once, since the signature covers the exact text that is sent.
    const body = JSON.stringify({ Image: { Bytes: await base64Of(picture) }, MaxLabels: MOST_LABELS });
    // The date loses its dashes, colons and fractions: T10:20:30.456Z becomes T102030Z.
    const headers = {
      'content-type': JSON_TYPE,
      'x-amz-date': new Date().toISOString().replace(/[-:]|\.\d+/g, ''),
      'x-amz-security-token': this.credentials.SessionToken,
      'x-amz-target': 'RekognitionService.DetectLabels',
    };
    // The host is signed but not among the headers sent below: browsers set it themselves and
    // refuse it from scripts.
    const Authorization = await authorization({ ...headers, host }, body, [region, 'rekognition'], this.credentials);
    const request = this.http.post<{ Labels: { Name: string }[] }>(`https://${host}/`, body, {
      headers: { ...headers, Authorization },
    });
    return (await firstValueFrom(request)).Labels.map(({ Name }) => Name);
  }

  /**
   * One address serves both operations; the target header picks which. No signature is needed, as
   * these calls come before there are credentials.
   */
  private identity<Reply>(operation: string, body: object): Promise<Reply> {
    const url = `https://cognito-identity.${settings.imageLabels.region}.amazonaws.com/`;
    const headers = { 'content-type': JSON_TYPE, 'x-amz-target': `AWSCognitoIdentityService.${operation}` };
    return firstValueFrom(this.http.post<Reply>(url, JSON.stringify(body), { headers }));
  }
}
