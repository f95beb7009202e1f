/*
 * Checks which sentences a person gets on the notifications card, by department and by whether the
 * business has a team. The full text is compared, so a sentence too many or in the wrong order
 * fails as well.
 */
import { expect, test } from 'vitest';
import { member } from '#/model/samples.test.support';
import { readUserProfile } from '#/model/user';
import { notificationScheduleText } from '#/settings/notificationSchedule';

const team = readUserProfile('p', { isletme: true });
const alone = readUserProfile('p', {});
const evening = "Akşam 18:00'de ekibin yarınki işleri bildirilir.";
const quotes = "Teklifin dönüş günü gelince o gün 10:00'da hatırlatılır.";
const expenses = 'Ödenecek giderler ödeme günü sabahı hatırlatılır.';
const stock = 'Stokta azalan ürün ve ekipten sana gelen işler anında bildirilir.';
const news = 'Ekipten sana gelen işler ve haberler anında bildirilir.';

// Two departments add up: the accountant who also keeps the depot gets the expenses and the stock
// sentence. The helper has no department, yet without a team the quotes concern him too.
test.each([
  ['planner', team, member('ofis'), [evening, quotes, stock]],
  ['seller', team, member('satis'), [quotes, stock]],
  ['accountant who keeps the depot', team, member('muhasebe', 'depo'), [expenses, stock]],
  ['technician', team, member('usta'), [news]],
  ['helper', alone, member(), ["Akşam 18:00'de yarınki işlerin bildirilir.", quotes, stock]],
])('a %s is told what concerns him', (_, business, person, sentences) => {
  expect(notificationScheduleText(person, business)).toBe(sentences.join(' '));
});
