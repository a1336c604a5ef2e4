import { Device, type HttpRequest } from './device';
import { withData } from './failure-data';

export interface NativeAnswer {
  status: number;
  /** The body as text. */
  data: string;
  headers: Record<string, string>;
}

export interface NativeFailure {
  data?: string;
  headers?: Record<string, string>;
  /** The HTTP status, if the service answered. */
  httperrorcode?: number;
  /** The phone's own code: -999 cancelled, -1001 timed out, -1009 no connection. */
  errorcode?: number;
  errorinfo?: string;
}

type Options = Omit<HttpRequest, 'method'>;

async function answered(request: Promise<NativeAnswer>): Promise<NativeAnswer> {
  const answer = await withData(request);
  const { status, data, headers } = answer;
  if (status >= 200 && status < 300) return answer;
  throw { data, headers, httperrorcode: status, errorinfo: `Status ${status}` } satisfies NativeFailure;
}

const with_method = (method: HttpRequest['method']) => (options: Options) =>
  answered(Device.http.send({ ...options, method }));

export const getHTTP = with_method('GET');
export const postHTTP = with_method('POST');
export const putHTTP = with_method('PUT');
export const deleteHTTP = with_method('DELETE');

export const uploadHTTP = (options: Options & { path: string; name?: string }): Promise<NativeAnswer> =>
  answered(Device.http.upload(options));

/** Returns the path of the file. */
export const downloadHTTP = (options: Options & { path: string }): Promise<string> =>
  withData(Device.http.download(options));

export async function getCookies({ domain }: { domain: string }): Promise<Record<string, { value: string }>> {
  const address = domain.includes('://') ? domain : `https://${domain}`;
  const cookies = Object.entries(await withData(Device.http.cookies(address)));
  return Object.fromEntries(cookies.map(([name, value]) => [name, { value }]));
}

export const cancelRequest = ({ id }: { id: string }): Promise<void> => Device.http.cancel(id);
