import { expect, test } from 'vitest';
import { appointment } from '#/model/appointment';
import {
  appointmentStateFields,
  controlDecisionFields,
  meetingHeldFields,
  missingItemClosedFields,
} from '#/model/appointmentSteps';
import { now } from '#/model/samples.test.support';

const known = appointment.read(
  'r1',
  {
    eksikler: [
      { id: '1-0', metin: 'Conta', kapandi: true, foto: 'f' },
      { id: '1-1', metin: 'Etiket' },
    ],
  },
  now,
).eksikler;

test('a step stamps only its own time', () => {
  expect(appointmentStateFields('yolda', now)).toEqual({ durum: 'yolda', yolaCikis: now });
  expect(appointmentStateFields('tamam', now)).toEqual({ durum: 'tamam' });
  expect(meetingHeldFields(' ', now)).toEqual({ durum: 'basladi', baslama: now });
});

test('the final check sends back what is missing, and signs only what it approves', () => {
  const decision = { known, by: 'Ada', signature: 'PNG' };
  const sentBack = controlDecisionFields({ ...decision, missing: [' ', 'Kapak ', ''] }, now);
  expect(sentBack).toEqual({
    kontrol: 'eksik',
    eksikler: [
      { id: '1-0', metin: 'Conta', kapandi: true, kapanis: null, foto: 'f' },
      { id: '1-1', metin: 'Etiket', kapandi: false, kapanis: null },
      { id: `${now.getTime()}-0`, metin: 'Kapak', kapandi: false, kapanis: null },
    ],
    kontrolEden: 'Ada',
    kontrolTarihi: now,
  });
  const approved = controlDecisionFields({ ...decision, missing: [' '] }, now);
  expect(approved).toMatchObject({ kontrol: 'tamam', kontrolImza: 'PNG', eksikler: { length: 2 } });
});

test('the work returns to the check with its last open item', () => {
  const last = missingItemClosedFields(known, '1-1', '', now);
  expect(last).toMatchObject({ kontrol: 'bekliyor', eksikler: [{ foto: 'f' }, { kapanis: now }] });
  const closedBefore = missingItemClosedFields(known, '1-0', 'other', now);
  expect(closedBefore).not.toHaveProperty('kontrol');
  expect(closedBefore).toMatchObject({ eksikler: [{ foto: 'f', kapanis: null }, { kapandi: false }] });
});
