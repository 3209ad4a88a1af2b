/*
 * Compares the whole header with a known answer, for an empty body and two signed headers.
 */
import { authorization } from './aws-signature';

it('signs as the published example does', async () => {
  const headers = { host: 'example.amazonaws.com', 'x-amz-date': '20150830T123600Z' };
  const keys = { AccessKeyId: 'AKIDEXAMPLE', SecretKey: 'wJalrXUtnFEMI/K7MDENG+bPxRfiCYEXAMPLEKEY' };
  // The date in the credential, 20150830, is the start of x-amz-date.
  expect(await authorization(headers, '', ['us-east-1', 'service'], keys)).toBe(
    'AWS4-HMAC-SHA256 Credential=AKIDEXAMPLE/20150830/us-east-1/service/aws4_request, SignedHeaders=host;x-amz-date, ' +
      'Signature=5da7c1a2acd57cee7505fc6676e4e544621c30862966e37dddb68e92efbe5d6b',
  );
});
