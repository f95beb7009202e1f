import { limits } from '#cloud/local/limits';
import { StatusError } from '#cloud/local/status';

/** What somebody sent as JSON: it may still be anything. */
export function readJson(text: string): unknown {
  if (isTooDeep(text)) throw new StatusError('INVALID_ARGUMENT', 'The request is nested too deeply.');
  try {
    return JSON.parse(text);
  } catch {
    throw new StatusError('INVALID_ARGUMENT', 'The request is not valid JSON.');
  }
}

function isTooDeep(text: string): boolean {
  let depth = 0;
  let isQuoted = false;
  for (let i = 0; i < text.length; i++) {
    const sign = text[i];
    if (isQuoted) {
      if (sign === '\\') i++;
      else if (sign === '"') isQuoted = false;
    } else if (sign === '"') isQuoted = true;
    else if (sign === '{' || sign === '[') depth++;
    else if (sign === '}' || sign === ']') depth--;
    if (depth > limits.jsonLevels) return true;
  }
  return false;
}
