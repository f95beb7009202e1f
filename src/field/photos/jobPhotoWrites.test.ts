import { expect, test, vi } from 'vitest';
import { deletePhoto } from '#/data/photos/photos';
import { deletePhotoOfJob } from '#/field/photos/jobPhotoWrites';

vi.mock('#/data/photos/photos', () => ({ deletePhoto: vi.fn() }));

test('a photo that the technician took when he finished stays with his visit', async () => {
  const photo = { id: 'p', tur: 'sonra' as const, tarih: new Date(0) };
  await deletePhotoOfJob({ ...photo, yol: 'users/b/isler/bitis_r/p.jpg' });
  expect(deletePhoto).not.toHaveBeenCalled();
  await deletePhotoOfJob({ ...photo, yol: 'users/b/isler/i/p.jpg' });
  expect(deletePhoto).toHaveBeenCalledExactlyOnceWith('users/b/isler/i/p.jpg');
});
