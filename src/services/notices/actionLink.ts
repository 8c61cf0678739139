import { trimmed } from '../../api/core/fields';

/**
 * The link of a notice. `scheme` is one of the app's own, such as "friend", or "http" for a web page, or "path" for
 * anything else.
 */
export interface ActionLink {
  scheme: string;
  value: string;
}

export function parseActionLink(link: string | undefined): ActionLink | undefined {
  const text = trimmed(link);
  if (!text) return undefined;
  if (/^https?:\/\//i.test(text)) return { scheme: 'http', value: text };
  const [, scheme, value] = /^([a-z][a-z\d+.-]*):\/\/(.*)$/is.exec(text) ?? [];
  return scheme ? { scheme: scheme.toLowerCase(), value: value! } : { scheme: 'path', value: text };
}
