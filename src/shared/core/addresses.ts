import { isNativeApp } from '../util/platform';
import { uniqid } from '../util/uniqid';

let base = '';
let invest = '';
let stocks = '';

/** The service's own address, without a "/" at the end. With an argument, it is set first. */
export function baseUrl(address?: string): string {
  if (address) base = /^([a-z]+:)?\/\/|^\/$/i.test(address) ? address : `https://${address}`;
  return base;
}

/**
 * The whole address of something that the service names without its host, such as a picture. On a phone, the app itself
 * has another address.
 */
export const atService = (address: string): string => new URL(address, new URL(`${base}/`, location.href)).href;

export const homeUrl = (): string => `${base}/home`;
export const ajaxUrl = (): string => `${base}/ajax.php`;
export const rpcUrl = (): string => `${base}/${isNativeApp() ? 'home/mobile-rpc' : 'home/rpc'}`;
export const rpcV2Url = (): string => `${base}/home/rpc/v2`;
export const rpcV3Url = (): string => `${base}/home/rpc/v3`;

export function cfUrl(path?: string): string {
  if (path) invest = path;
  return base + invest;
}

export function stocksRPC(path?: string): string {
  if (path) stocks = path;
  return base + stocks;
}

/** The service answers this address whenever there is a connection. */
export const probeUrl = (): string => `${base}/quillfin/mobile.png?stamp=${uniqid()}`;

/** Whether a request goes to our own service. Only such requests may say who the member is. */
export const isOwnHost = (address: string): boolean =>
  new URL(address, location.href).origin === new URL(base || '/', location.href).origin;
