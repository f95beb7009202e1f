import { afterEach, expect, test } from 'vitest';
import { confirmAction } from '#/kit/dialogs/confirmAction';
import { page } from '#/kit/pages/page';
import { closeView, dropAllViews, leaveTopmost, openViews, pushScreen } from '#/kit/pages/pageStack';

afterEach(dropAllViews);

test('whether to leave without saving is no question any more once it was saved', async () => {
  let answer: Promise<boolean> | undefined;
  void pushScreen(page(async () => () => null));
  const saved = pushScreen<string>(page<object, string>(async () => () => null));
  const editor = openViews.get()[1]!;
  const ask = () => {
    answer = confirmAction({ title: 'Çıkılsın mı?', text: '' });
  };
  editor.guards.add({ holds: () => true, refused: ask });

  leaveTopmost();
  expect(openViews.get()).toHaveLength(3);
  closeView(editor, 'kaydedildi');
  expect(await saved).toBe('kaydedildi');
  expect(openViews.get()).toHaveLength(1);
  expect(await answer).toBe(false);
});
