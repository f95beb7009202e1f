import type { Content } from 'pdfmake/interfaces';
import { decodeStoredImage } from '#/kit/pdf/decodeStoredImage';
import { pdfColors } from '#/kit/pdf/pdfColors';
import { nameInitials } from '#/kit/text/names';
import { businessDisplayName, type UserRecord } from '#/model/user';

/** The business's logo, or a disc with its initials. */
export function pdfBusinessLogo(business: UserRecord, height = 56): Content & { width: number } {
  const logo = decodeStoredImage(business.logo);
  if (!logo) return { width: height, svg: monogram(nameInitials(businessDisplayName(business)), height) };

  const box = logoBox(logo.ratio, height);
  const width = Math.min(box.width, box.height * logo.ratio);
  const margin: [number, number] = [(box.width - width) / 2, (box.height - width / logo.ratio) / 2];
  return { width: box.width, stack: [{ image: logo.image, width, margin }] };
}

/** A wide logo is printed lower, or it would outweigh the business's name. */
export function logoBox(ratio: number, height: number) {
  if (ratio <= 1.3) return { width: height, height };
  const lower = 0.75 * height;
  return { width: Math.min(lower * ratio, 150), height: lower };
}

const forXml = (text: string) => text.replace(/[&<>]/g, (sign) => `&#${sign.charCodeAt(0)};`);

function monogram(letters: string, size: number): string {
  const centre = size / 2;
  const letterSize = 0.34 * size;
  return `<svg width="${size}" height="${size}" viewBox="0 0 ${size} ${size}">
    <linearGradient id="gold" x1="0" y1="1" x2="1" y2="0">
      <stop offset="0" stop-color="#D2AD72"/><stop offset="1" stop-color="${pdfColors.gold}"/>
    </linearGradient>
    <circle cx="${centre}" cy="${centre}" r="${centre}" fill="url(#gold)"/>
    <circle cx="${centre}" cy="${centre}" r="${0.43 * size - 0.4}" fill="none" stroke="#F6E7C8" stroke-width="0.8"/>
    <text x="${centre + 0.5}" y="${centre + 0.355 * letterSize}" text-anchor="middle" fill="#FFFFFF"
      font-family="Roboto" font-weight="bold" font-size="${letterSize}" letter-spacing="1">${forXml(letters)}</text>
  </svg>`;
}
