import { checkQuoteMarginRemote } from '#/data/dataFunctions';
import { type LineItem, lineAmount } from '#/model/lineItem';
import { lineLossKey, linesWithKnownCost, lossItemsText } from '#/quotes/lines/marginQuestions';
import { useSettledAnswer } from '#/quotes/lines/useSettledAnswer';
import styles from './notices.module.css';

/** Names the lines that are sold below their cost. */
export function LineLossNotice({ lines }: { lines: readonly LineItem[] }) {
  const names = useSettledAnswer(lineLossKey(lines), () => namesOfLosses(lines), []);
  const text = lossItemsText(names);
  return text && <span className={styles.loss}>{text}</span>;
}

/** A line that can't be asked about counts as sound. */
async function namesOfLosses(lines: readonly LineItem[]): Promise<string[]> {
  const asked = linesWithKnownCost(lines);
  const answers = await Promise.all(
    asked.map((line) => checkQuoteMarginRemote(lineAmount(line), { lines: [line] }).catch(() => undefined)),
  );
  return asked.filter((_, index) => answers[index]?.verdict === 'zarar').map((line) => line.ad);
}
