import { formatLira } from '#/kit/text/money';
import { dialledNumber, digitsOf, formatPhoneTr } from '#/kit/text/phones';
import { joinNonBlankWithDot } from '#/kit/text/phrases';
import { businessDisplayName, type UserRecord } from '#/model/user';

/** With logo and number of the business, when it is the page of one. */
export const page = (
  name: string,
  subject: string,
  content: string,
  business?: Pick<UserRecord, 'firmaTel' | 'logo'>,
) => `<!doctype html>
<html lang="tr">
<meta charset="utf-8">
<meta name="viewport" content="width=device-width">
<title>${escaped(joinNonBlankWithDot([name, subject]))}</title>
<style>
  :root { color-scheme: light dark; --page: #f5f0e8; --sheet: #fff; --line: #d6cab9; --accent: #7e5a26; --onAccent: #fff; --done: #daf2e4; --news: #fbe6c2 }
  @media (prefers-color-scheme: dark) {
    :root { --page: #12100e; --sheet: #1c1916; --line: #51463b; --accent: #d9b77a; --onAccent: #2a1e0c; --done: #123325; --news: #43310f }
  }
  body { font: 16px/1.5 system-ui; margin: 0; background: var(--page); overflow-wrap: anywhere }
  header { background: #1f1c19; color: #ebddc2 }
  header div { display: flex; flex-wrap: wrap; align-items: center; gap: 8px 16px; max-width: 640px; margin: auto; padding: 16px }
  header img { max-width: 96px; height: 48px; object-fit: contain; border-radius: 8px; background: #fff }
  h1 { flex: 1; min-width: min(240px, 100%); font-size: 20px; line-height: 1.3; margin: 0 }
  h1 span { display: block; font-size: 16px; color: #d9b77a }
  header a { color: inherit; margin: -12px 0; padding: 12px 0; white-space: nowrap }
  main { box-sizing: border-box; width: calc(100% - 32px); max-width: 640px; margin: 16px auto; padding: 16px;
    border: 1px solid var(--line); border-radius: 18px; background: var(--sheet) }
  main:empty { display: none } main > :first-child { margin-top: 0 } main > :last-child { margin-bottom: 0 }
  h2 { font-size: 20px; margin: 0 0 16px } table:not(:empty) + h2 { margin-top: 32px } h3 { font-size: 16px; margin: 16px 0 0 }
  table { width: 100%; border-collapse: collapse }
  td { padding: 8px 0; border-top: 1px solid var(--line) }
  table:first-child tr:first-child td { padding-top: 0; border-top: 0 }
  td + td { text-align: right; white-space: nowrap; padding-left: 16px }
  table:not(.list) tr:last-child { font-weight: 700; font-size: 20px }
  small, .quiet { display: block; font-size: 14px; opacity: .75 }
  .state { padding: 12px 16px; border-radius: 12px; background: var(--done); font-weight: 600 }
  .changed { background: var(--news) }
  .typed { margin: 0; white-space: pre-line }
  pre { white-space: pre-wrap; font: 14px/1.5 system-ui; padding: 16px; border: 1px solid var(--line); border-radius: 12px }
  label, .signature { display: block; margin: 16px 0 }
  input, textarea, canvas { display: block; box-sizing: border-box; border: 1px solid var(--line); border-radius: 12px }
  input, textarea { width: 100%; padding: 12px; font: inherit; background: var(--sheet) }
  canvas { width: 100%; background: #fff; touch-action: none }
  button { font: inherit; font-weight: 600; min-height: 48px; padding: 8px; border-radius: 12px;
    border: 1px solid var(--accent); color: var(--accent); background: none }
  form div { display: flex; flex-wrap: wrap; gap: 12px } form div button { flex: 1; white-space: nowrap }
  .signature button { min-height: 44px; padding: 8px 12px 8px 0; border: 0; font-size: 14px }
  [value=kabul] { flex-basis: 100% } form div button:first-child { color: var(--onAccent); background: var(--accent) }
</style>
<header><div>${business?.logo ? `<img src="data:image/*;base64,${escaped(business.logo)}" alt="">` : ''}<h1>${escaped(name)} <span>${escaped(subject)}</span></h1>${business ? phoneLink(business.firmaTel) : ''}</div></header>
<main>${content}</main>
</html>`;

const phoneLink = (phone: string) =>
  digitsOf(phone) ? `<a href="tel:${dialledNumber(phone)}">${escaped(formatPhoneTr(phone))}</a>` : '';

export const row = (label: string, quantity: string, amount: number) =>
  textRow(label, formatLira(amount), quantity);
export const textRow = (label: string, value: string, note = '') =>
  `<tr><td>${escaped(label)}<small>${escaped(note)}</small></td><td>${escaped(value)}</td></tr>`;

/** Who has asked several firms sees whose page it is. */
export const messagePage = (message: string, business?: UserRecord) =>
  business
    ? page(businessDisplayName(business), '', `<p>${escaped(message)}</p>`, business)
    : page(message, '', '');

export const state = (text: string) => `<p class="state" role="status">${escaped(text)}</p>`;

const signs: { [sign: string]: string } = { '&': '&amp;', '<': '&lt;', '>': '&gt;', '"': '&quot;' };
export const escaped = (text: string) => text.replace(/[&<>"]/g, (sign) => signs[sign]!);
