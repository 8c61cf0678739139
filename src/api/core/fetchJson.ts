export interface HttpRequest {
  method?: 'GET' | 'POST' | 'PUT' | 'DELETE';
  /** Query fields; one without a value is not sent. */
  params?: object;
  /** The JSON body. */
  data?: unknown;
  /** Who asks, as the platform's bearer token. */
  token?: string | null;
  timeout?: number;
  signal?: AbortSignal;
}

export interface HttpReply {
  ok: boolean;
  status: number;
  /** What the JSON says, or the words of whoever doesn't speak it. */
  body: unknown;
}

const DEFAULT_TIMEOUT_MS = 30_000;

/** One request and its answer, whatever its status. Rejects when no answer comes in time. */
export async function fetchJson(
  address: string,
  { method = 'GET', params = {}, data, token, timeout = DEFAULT_TIMEOUT_MS, signal }: HttpRequest = {},
): Promise<HttpReply> {
  const limit = AbortSignal.timeout(timeout);
  const response = await fetch(address + queryOf(params), {
    method,
    headers: {
      Accept: 'application/json',
      ...(data !== undefined && { 'Content-Type': 'application/json' }),
      ...(token && { Authorization: `Bearer ${token}` }),
    },
    body: data === undefined ? undefined : JSON.stringify(data),
    signal: signal ? AbortSignal.any([signal, limit]) : limit,
  });
  return { ok: response.ok, status: response.status, body: read(await response.text()) };
}

function queryOf(params: object): string {
  const fields = Object.entries(params).filter(([, value]) => value !== undefined && value !== null);
  const query = new URLSearchParams(fields.map(([name, value]) => [name, String(value)])).toString();
  return query && `?${query}`;
}

function read(text: string): unknown {
  try {
    return JSON.parse(text);
  } catch {
    return text;
  }
}
