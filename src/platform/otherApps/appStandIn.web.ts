import { SITE_URL } from '../../config/settings';
import { enterBackground, enterForeground } from '../device/foreground.web';

/**
 * Opens a page of our site that imitates another app, because browsers can't switch to that app. The page covers the
 * app until the user has finished there. `params` are passed in the page's URL after the "#". Returns the page's
 * answer, or undefined if there is none.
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
