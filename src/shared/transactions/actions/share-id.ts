import { API } from '../../api/api';
import { accepted } from '../../data/data-module';

/** The id under which others see a transaction; what they may do there is as `allow_edits` says. */
export const shareId = async (id: string, allow_edits: boolean): Promise<string> =>
  accepted(
    await API.fetchV3({
      method: 'GET',
      action: 'budgeting/transactions/create-share/:id',
      params: { id },
      data: { allow_edits },
      events: false,
    }),
  );
