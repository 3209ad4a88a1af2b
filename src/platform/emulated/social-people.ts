import type { Overlays } from '../../navigation/overlays';
import type { SocialProfile } from '../social-login';

/** The network's own dialog: log in as one of the sandbox's people, cancel, or see it fail. */
export async function choosePerson(overlays: Overlays): Promise<SocialProfile> {
  const people = (await (await fetch('/social/profiles')).json()) as SocialProfile[];
  const person = await overlays.actionSheet<SocialProfile | 'fail'>({
    header: 'Facebook',
    buttons: [
      ...people.map((data) => ({ text: `${data.name} (${data.email ?? '-'})`, data })),
      { text: 'Fail', role: 'destructive', data: 'fail' as const },
      { text: 'Cancel', role: 'cancel' },
    ],
  });
  if (!person) throw new Error('Log-in cancelled');
  if (person === 'fail') throw new Error('Log-in failed');
  return person;
}
