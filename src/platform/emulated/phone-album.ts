/** The photos of the emulated phone, the newest first. */
export const PHONE_ALBUM = ['paella', 'tacos', 'curry', 'pie', 'salad'].map((name) => `assets/pictures/${name}.webp`);
