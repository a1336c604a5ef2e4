import { rpcUrl } from '../core/addresses';
import { settings } from '../core/settings';
import { HttpFailure } from './failure';
import { $http } from './http-module';

/** A GET that never rejects: null if the answer isn't a record, the failure itself if the request fails. */
export async function getJson(url: string): Promise<object | null> {
  try {
    const answer = await $http<unknown>({ url, method: 'GET', events: false });
    return answer && typeof answer === 'object' && !Array.isArray(answer) ? answer : null;
  } catch (failure) {
    const { status, type, data } = failure as HttpFailure;
    return { status, type, data: data ?? '' };
  }
}

const ipOf = (answer: object | null): string | undefined => (answer && 'ip' in answer ? String(answer.ip) : undefined);

/** The visitor's public IP address, from a public service or, if that fails, from our own. */
export async function userIp(): Promise<string> {
  const ip =
    ipOf(await getJson(`${settings.ipEcho}?format=json`)) ?? ipOf(await getJson(`${rpcUrl()}?action=get-my-ip`));
  if (!ip) throw new HttpFailure(-1);
  return ip;
}
