/*
 * Runs an identity check in the partner's client and turns its callbacks into a promise: it
 * resolves on success and rejects otherwise. The client's script is loaded once and shared by
 * later checks, but each check creates a new client.
 */
import { settings } from '../../core/settings';

interface Options {
  inquiryId: string;
  environment: 'production' | 'sandbox';
  onReady(): void;
  onError(failure: unknown): void;
  onCancel(): void;
  onComplete(end: { inquiryId: string; status: string; fields: unknown }): void;
}
interface Persona {
  Client: new (options: Options) => { open(): void };
}

let loading: Promise<Persona> | null = null;

function load(): Promise<Persona> {
  loading ??= new Promise<Persona>((resolve, reject) => {
    const script = document.createElement('script');
    script.src = settings.outside.identity;
    script.onload = () => resolve((window as unknown as { Persona: Persona }).Persona);
    script.onerror = () => {
      loading = null; // the next call tries again
      reject(new Error('No identity check'));
    };
    document.head.append(script);
  });
  return loading;
}

export async function checkIdentity(inquiryId: string): Promise<void> {
  const { Client } = await load();
  await new Promise<void>((resolve, reject) => {
    const client = new Client({
      inquiryId,
      environment: settings.development ? 'sandbox' : 'production',
      // Opening has to wait for this callback. By then the constructor has returned, so `client`
      // is assigned.
      onReady: () => client.open(),
      onError: reject,
      onCancel: () => reject({ status: 'canceled' }),
      // Completing the steps isn't the same as passing: the status "completed" resolves, while one
      // such as "needs_review" rejects with that status.
      onComplete: ({ status }) => (status === 'completed' ? resolve() : reject({ status })),
    });
  });
}
