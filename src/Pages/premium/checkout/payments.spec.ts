/*
 * Takes one `Confirmation` through lost and refused answers, with a fake payment processor and
 * service. The steps share that object and the queue of answers, so their order matters.
 */
import { expect, it, vi } from 'vitest';
import { API } from '../../../shared/api/api';
import { Encryption } from '../../../shared/api/encryption';
import type { CardResult, Cards } from '../../../shared/outside/interfaces';
import { Confirmation } from './payments';

it('checks a payment whose confirmation was lost, but not one that was refused', async () => {
  const answers: CardResult[] = [
    { error: { type: 'api_connection_error', message: 'No connection' } },
    { error: { type: 'card_error', message: 'Declined' } },
  ];
  // Once the two errors are used up, every confirmation succeeds as "pi_1".
  const confirmCardPayment = vi.fn(() => Promise.resolve(answers.shift() ?? { id: 'pi_1' }));
  const cards = { confirmCardPayment, destroy: () => undefined } as Partial<Cards> as Cards;
  const request = vi.spyOn(API, 'fetchV2').mockResolvedValue({});
  vi.spyOn(Encryption, 'decrypt').mockImplementation((text) => text);
  const payment = new Confirmation(() => Promise.resolve(cards));

  expect(await payment.Resume()).toBe(false);
  await expect(payment.Confirm('secret')).rejects.toThrow('Connection could not be established');
  // The lost answer kept the secret, so this confirms the same payment again. The refusal then
  // clears it, and the next call finds nothing to resume.
  await expect(payment.Resume()).rejects.toThrow('Declined');
  expect(await payment.Resume()).toBe(false);
  expect(confirmCardPayment.mock.calls).toEqual([['secret'], ['secret']]);

  // The payment succeeds, but telling the service about it fails the first time.
  request.mockRejectedValueOnce(new Error('lost'));
  await expect(payment.Confirm('another')).rejects.toThrow('lost');
  expect(await payment.Resume()).toBe(true);
  // Two calls were for "secret" and one for "another". The last `Resume` only repeated the report,
  // which is why the service was called twice.
  expect(confirmCardPayment).toHaveBeenCalledTimes(3);
  expect(request).toHaveBeenCalledTimes(2);
});
