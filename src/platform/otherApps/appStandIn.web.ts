import { SITE_URL } from '../../config/settings';
import { enterBackground, enterForeground } from '../device/foreground.web';

/**
 * Browsers can't switch to another app. So this opens a page of our site that imitates the other app, and covers this
 * one until the user has finished there. `params` are passed in the URL after the "#". Returns the page's answer, if it
 * has one.
 */
export function openAppStandIn<Answer>(
  name: string,
  page: string,
  params: Record<string, string>,
): Promise<Answer | undefined> {
  const frame = document.createElement('iframe');
  frame.title = name;
  frame.src = `${SITE_URL}${page}#${new URLSearchParams(params).toString()}`;
  Object.assign(frame.style, {
    position: 'fixed',
    inset: '0',
    width: '100%',
    height: '100%',
    border: '0',
    zIndex: '10000',
  });

  return new Promise((resolve) => {
    window.addEventListener('message', function handleMessage({ source, data }: MessageEvent<{ answer?: Answer }>) {
      if (source !== frame.contentWindow) return;
      window.removeEventListener('message', handleMessage);
      frame.remove();
      resolve(data.answer);
      enterForeground();
    });
    document.body.append(frame);
    enterBackground();
  });
}
