export type IdDocument = 'IDCard' | 'Passport';

export interface IdShot {
  kind: 'card-front' | 'card-back' | 'passport' | 'selfie';
  /** Key of what the user is to do. */
  heading: string;
}

const SELFIE: IdShot = { kind: 'selfie', heading: 'CAPTURE_YOUR_SELFIE' };

/** What proves who somebody is, in the order of taking it. */
export const ID_SHOTS: Record<IdDocument, IdShot[]> = {
  IDCard: [
    { kind: 'card-front', heading: 'FRONT_VIEW_OF_CARD' },
    { kind: 'card-back', heading: 'BACK_VIEW_OF_CARD' },
    SELFIE,
  ],
  Passport: [{ kind: 'passport', heading: 'FRONT_PAGE_VIEW' }, { kind: 'passport', heading: 'BACK_PAGE_VIEW' }, SELFIE],
};
