import { readJson } from '#cloud/local/http/readJson';
import { StatusError } from '#cloud/local/status';

const blankLine = '\r\n\r\n';

/** Takes apart an upload of two parts: what is told about the file, then its bytes. */
export function readMultipart(contentType: string, body: Buffer): { told: unknown; content: Buffer } {
  const boundary = /boundary="?([^";]+)"?/.exec(contentType)?.[1];
  const separator = `\r\n--${boundary}`;
  const firstStart = body.indexOf(blankLine);
  const firstEnd = body.indexOf(separator, firstStart);
  const secondStart = body.indexOf(blankLine, firstEnd);
  const secondEnd = body.lastIndexOf(`${separator}--`);
  if (!boundary || firstStart < 0 || firstEnd < 0 || secondStart < 0 || secondEnd < secondStart + 4) {
    throw new StatusError('INVALID_ARGUMENT', 'The upload has not the two parts it should have.');
  }
  return {
    told: readJson(body.subarray(firstStart, firstEnd).toString('utf8')),
    content: body.subarray(secondStart + blankLine.length, secondEnd),
  };
}
