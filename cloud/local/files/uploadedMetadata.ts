import { validateHeaderValue } from 'node:http';
import { isMap } from '#/model/record';
import type { Upload } from '#cloud/local/files/fileStore';
import type { ServedHeaders } from '#cloud/local/files/fileTable';
import { StatusError } from '#cloud/local/status';

export const servedHeaders = {
  contentType: 'Content-Type',
  cacheControl: 'Cache-Control',
  contentDisposition: 'Content-Disposition',
  contentEncoding: 'Content-Encoding',
  contentLanguage: 'Content-Language',
} as const satisfies { [key in keyof ServedHeaders]-?: string };

/** Takes over what is a text, removes what is null, and refuses the rest. */
function merged(former: { [key: string]: string }, told: { [key: string]: unknown }) {
  const result = { ...former };
  for (const [key, value] of Object.entries(told)) {
    if (typeof value === 'string') result[key] = value;
    else if (value === null) delete result[key];
    else throw new StatusError('INVALID_ARGUMENT', `The value of "${key}" must be a text.`);
  }
  return result;
}

/** What a client tells about a file, on top of what was known. */
export function uploadedMetadata(told: unknown, former?: Upload): Upload {
  if (!isMap(told)) throw new StatusError('INVALID_ARGUMENT', 'The metadata must be a map.');
  const keys = Object.keys(servedHeaders).filter((key) => key in told);
  const headers = merged({ ...former?.headers }, Object.fromEntries(keys.map((key) => [key, told[key]])));
  for (const [key, value] of Object.entries(headers)) {
    try {
      validateHeaderValue(key, value);
    } catch {
      throw new StatusError('INVALID_ARGUMENT', `The value of "${key}" can't be sent as a header.`);
    }
  }
  const { metadata = {} } = told;
  return {
    headers: { contentType: 'application/octet-stream', ...headers },
    metadata:
      metadata === null ? {} : merged({ ...former?.metadata }, isMap(metadata) ? metadata : { metadata }),
  };
}
