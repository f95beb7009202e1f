import { Observable } from 'rxjs';
import { onForeground } from '#/platform/lifecycle';

/** Each time that the application is looked at again. */
export const returnsToForeground = new Observable<void>((listener) => onForeground(() => listener.next()));
