import { API } from '../../api/api';
import { accepted } from '../../data/data-module';

/** The id that gives other people access to a transaction. `allow_edits` says whether they can change it. */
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
