import { createHash } from 'node:crypto';
import { purchaseInvoice } from '#/model/purchaseInvoice';
import { callableInSteps } from '#cloud/functions/callable';
import { given } from '#cloud/functions/given';
import { readInvoiceXml } from '#cloud/functions/purchasing/readInvoiceXml';
import { Refusal, refusals } from '#cloud/functions/refusal';

const endings = {
  'application/pdf': 'pdf',
  'text/xml': 'xml',
  'image/jpeg': 'jpg',
  'image/png': 'png',
  'image/webp': 'webp',
};
const types = Object.keys(endings) as (keyof typeof endings)[];
const mostBytes = 8 * 1024 * 1024;
const linkMinutes = 10;

/**
 * Keeps the file of an invoice and reads what can be read exactly. Pictures and PDF files are only kept: nobody
 * here guesses amounts.
 */
export const readInvoiceFile = callableInSteps({
  name: 'alisFaturasiOku',
  seconds: 120,
  megabytes: 20,
  arguments: { dosya: given.textUpTo(20_000_000), tur: given.oneOf(types) },
  may: ({ rights }) => rights.usesCashDesk,
  async steps({ args: { dosya, tur }, caller, cloud }) {
    const content = Buffer.from(dosya, 'base64');
    if (content.length === 0) throw refusals.badRequest();
    if (content.length > mostBytes) throw new Refusal('invalid-argument', 'Dosya en çok 8 MB olabilir.');
    const read = tur === 'text/xml' ? readInvoiceXml(content, caller.business.vergiNo) : {};

    // Named by its content: the same file, sent again, is the same file.
    const name = createHash('sha256').update(content).digest('base64url').slice(0, 32);
    const dosyaYolu = `${caller.root}/faturalar/${name}.${endings[tur]}`;
    await cloud.files.file(dosyaYolu).save(content, { contentType: tur });
    return { ...read, dosyaYolu };
  },
});

/** A link to the file of a booked invoice, for a few minutes. */
export const openInvoiceFile = callableInSteps({
  name: 'faturaDosyasiAc',
  seconds: 60,
  arguments: { faturaId: given.id },
  may: ({ rights }) => rights.usesCashDesk,
  async steps({ args: { faturaId }, caller: { root }, cloud }) {
    const found = await cloud.database.doc(`${root}/alisFaturalari/${faturaId}`).get();
    const fields = found.data();
    if (!fields) throw refusals.notFound();
    const { dosya } = purchaseInvoice.read(faturaId, fields, cloud.now);
    // The phone has written the path, so it could name any file.
    const folder = `${root}/faturalar/`;
    const isInvoiceFile = dosya.startsWith(folder) && /^[\w-]+\.\w+$/.test(dosya.slice(folder.length));
    const file = cloud.files.file(dosya);
    if (!isInvoiceFile || !(await file.exists())[0]) {
      throw new Refusal('failed-precondition', 'Bu faturanın dosyası yok.');
    }
    const expires = new Date(cloud.now.getTime() + linkMinutes * 60_000);
    const [url] = await file.getSignedUrl({ action: 'read', expires });
    return { url };
  },
});
