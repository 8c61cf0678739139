import { SITE_URL } from '../../config/settings';
import { comeToFront, leaveFront } from '../device/foreground.web';

/**
 * A browser can't switch to another app: a page of the web site stands in for it and covers ours until it answers
 * or is left. What the other app is handed goes in the address behind the "#".
 */
export function openOtherApp<Answer>(
  name: string,
  page: string,
  handed: Record<string, string>,
): Promise<Answer | undefined> {
  const frame = document.createElement('iframe');
  frame.title = name;
  frame.src = `${SITE_URL}${page}#${new URLSearchParams(handed).toString()}`;
  Object.assign(frame.style, {
    position: 'fixed',
    inset: '0',
    width: '100%',
    height: '100%',
    border: '0',
    zIndex: '10000',
  });

  return new Promise((resolve) => {
    window.addEventListener('message', function hear({ source, data }: MessageEvent<{ answer?: Answer }>) {
      if (source !== frame.contentWindow) return;
      window.removeEventListener('message', hear);
      frame.remove();
      resolve(data.answer);
      comeToFront();
    });
    document.body.append(frame);
    leaveFront();
  });
}
