/*
 * Exercises how `PickedPhotos` fills its library, tracks the selection and chooses the photo for
 * the crop area. The phone's library and the profile are mocks that are reset before each test,
 * and `create` builds the instance with the profile that a test asks for.
 */
import { TestBed } from '@angular/core/testing';
import { PhotoLibrary } from '../../../platform/photo-library';
import { Profile } from '../../../platform/profile';
import { PickedPhotos } from './picked-photos';

describe('PickedPhotos', () => {
  const newest = vi.fn();
  const thumbnail = vi.fn();

  const create = ({ isMobileWeb = false } = {}): PickedPhotos => {
    TestBed.configureTestingModule({
      providers: [
        PickedPhotos,
        { provide: PhotoLibrary, useValue: { newest, thumbnail } },
        { provide: Profile, useValue: { isMobileWeb } },
      ],
    });
    return TestBed.inject(PickedPhotos);
  };
  const idsOf = (photos: { id: string }[]) => photos.map(({ id }) => id);

  beforeEach(() => {
    newest.mockReset().mockResolvedValue(['late', 'broken', 'early']);
    // The blob holds the id itself, so a test can tell from the data URL which photo it came from.
    // One id rejects, to stand for a photo that can't be read.
    thumbnail.mockReset().mockImplementation(async (id: string) => {
      if (id === 'broken') throw new Error('No such photo');
      return new Blob([id], { type: 'image/jpeg' });
    });
  });

  it('offer those of the phone, the latest of them selected', async () => {
    const picked = create();
    await picked.getLibrary();
    // The broken photo is skipped without ending the loop. 'late' is selected because nothing was
    // when it arrived; 'early' then finds a selection and stays unselected.
    expect(idsOf(picked.library)).toEqual(['late', 'early']);
    expect(idsOf(picked.selection)).toEqual(['late']);
    expect(picked.selectedImage?.thumbnailURL).toBe(`data:image/jpeg;base64,${btoa('late')}`);
  });

  it('tell when the phone keeps its own to itself, until it shows them', async () => {
    // Rejects once only: the second call gets the three ids again, of which two have a thumbnail.
    newest.mockRejectedValueOnce(new Error('Not allowed'));
    const picked = create();
    await picked.getLibrary();
    expect([picked.isPermissionDenied, picked.library]).toEqual([true, []]);
    await picked.getLibrary();
    expect([picked.isPermissionDenied, picked.library.length]).toEqual([false, 2]);
  });

  it('are those of the file picker alone in a browser', async () => {
    await create({ isMobileWeb: true }).getLibrary();
    expect(newest).not.toHaveBeenCalled();
  });

  it('stay on the page when they are unselected', () => {
    const picked = create();
    picked.preparePhotosAndLoad(['a', 'b', 'c']);
    const [first, second, third] = picked.library;
    picked.unselectPhoto(first);
    // All three start out selected with the first in the crop area; without it, the last one still
    // selected moves in.
    expect([picked.selection, picked.selectedImage]).toEqual([[second, third], third]);
    picked.unselectAll();
    expect([picked.selection, picked.library.length]).toEqual([[], 3]);
    picked.selectImage(second);
    picked.unselectPhoto(second);
    // With nothing selected, the crop area falls back to the first photo of the library, though
    // that one stays unselected.
    expect([picked.selection, picked.selectedImage]).toEqual([[], first]);
  });
});
