import { App } from '@capacitor/app';

/**
 * Calls `run` each time the application comes back to the foreground, and returns what ends that.
 * The camera, pickers and questions for a permission count too, so `run` must be cheap to repeat.
 */
export function onForeground(run: () => void): () => void {
  // In the browser the plugin itself goes by the page's visibility.
  const listener = App.addListener('resume', run);
  return () => void listener.then((added) => added.remove());
}
