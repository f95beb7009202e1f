import { expect, test } from 'vitest';
import { documentSettings, setupEmail } from '#cloud/functions/settings/documentSettings';
import { buildBusiness } from '#cloud/local/demo/buildBusiness';
import { openTestCloud } from '#cloud/local/functions/testCloud';

test('only the sent keys are written, and only sound ones', async () => {
  const profile = { vergiNo: '1234567890', fiyatKdv: 'dahil' };
  const cloud = await openTestCloud(buildBusiness({ owner: 'patron', profile }));
  const save = (data: object) => cloud.call(documentSettings, 'patron', { ...data });
  await save({ fiyatKdv: '', firmaEposta: 'Bilgi@poyraz.example' });
  expect(cloud.stored('users/patron')).toMatchObject({
    vergiNo: '1234567890',
    fiyatKdv: '',
    firmaEposta: 'Bilgi@poyraz.example',
  });
  await cloud.call(setupEmail, 'patron', { eposta: ' Usta@Poyraz.example ' });
  expect(cloud.stored('users/patron')?.firmaEposta).toBe('usta@poyraz.example');

  const wrong: [object, string][] = [
    [{}, 'İstek geçersiz; bilgileri kontrol et.'],
    [{ vergiNo: 1234567890 }, 'İstek geçersiz; bilgileri kontrol et.'],
    [{ fiyatKdv: 'belki' }, 'KDV seçimi geçersiz.'],
    [{ vergiNo: '123' }, 'Vergi numarası 10, T.C. kimlik numarası 11 hane olmalı.'],
    [{ firmaEposta: 'a@b' }, 'E-posta adresi geçersiz.'],
  ];
  for (const [data, message] of wrong) await expect(save(data)).rejects.toThrow(message);
});
