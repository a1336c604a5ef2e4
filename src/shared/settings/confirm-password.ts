import { API, HttpFailure } from '../api/api';

/**
 * Asks the service whether this is the member's password. `message` says why not, and begins with "captcha" when one is
 * needed.
 */
export async function confirmPassword(
  password: string,
  captcha?: string,
): Promise<{ error: boolean; message?: string }> {
  const data = { action: 'confirm-password', password, captcha } as const;
  try {
    const reply = await API.fetch({ data, apiencryptprops: ['password'], events: false });
    return reply.error ? { error: true, message: reply.message } : { error: false };
  } catch (failure) {
    if (failure instanceof HttpFailure) return { error: true, message: failure.message };
    throw failure;
  }
}
