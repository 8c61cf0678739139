export interface HttpRequest {
  method?: 'GET' | 'POST' | 'PUT' | 'DELETE';
  /** Query parameters. Those without a value are not sent. */
  params?: object;
  /** Sent as the JSON body. */
  data?: unknown;
  token?: string | null;
  timeout?: number;
  signal?: AbortSignal;
}

export interface HttpReply {
  ok: boolean;
  status: number;
  /** The parsed JSON, or the text if the response isn't JSON. */
  body: unknown;
}

const DEFAULT_TIMEOUT_MS = 30_000;

/** Sends one request, and returns the response whatever its status is. Rejects if no response arrives in time. */
export async function fetchJson(
  url: string,
  { method = 'GET', params = {}, data, token, timeout = DEFAULT_TIMEOUT_MS, signal }: HttpRequest = {},
): Promise<HttpReply> {
  const timeoutSignal = AbortSignal.timeout(timeout);
  const response = await fetch(url + toQueryString(params), {
    method,
    headers: {
      Accept: 'application/json',
      ...(data !== undefined && { 'Content-Type': 'application/json' }),
      ...(token && { Authorization: `Bearer ${token}` }),
    },
    body: data === undefined ? undefined : JSON.stringify(data),
    signal: signal ? AbortSignal.any([signal, timeoutSignal]) : timeoutSignal,
  });
  return { ok: response.ok, status: response.status, body: parseBody(await response.text()) };
}

function toQueryString(params: object): string {
  const fields = Object.entries(params).filter(([, value]) => value !== undefined && value !== null);
  const query = new URLSearchParams(fields.map(([name, value]) => [name, String(value)])).toString();
  return query && `?${query}`;
}

function parseBody(text: string): unknown {
  try {
    return JSON.parse(text);
  } catch {
    return text;
  }
}
