/** Whether the address belongs to a provider of throw-away addresses. Their list is fetched with the first sign-up. */
export async function isUsingFakeEmail(email: string): Promise<boolean> {
  // Selected from the lists of the npm packages disposable-email-domains and mailchecker.
  const { default: fakeEmailProviders } = await import('./disposable-email-domains.json');
  return fakeEmailProviders.includes(email.split('@')[1]);
}
