import type { AssetKind } from '../../../contract/assets.ts';
import { GetData, GetGlossary } from '../data/quillmark-data';
import { TuReportFetch } from '../data/report-data';
import type { ngModalDialog } from '../overlay/modal-dialog';
import { loansFor } from './asset-data';
import { AssetDetailOv, type AssetDetailData } from './asset-detail-ov';
import { type RetirementPlans } from './retirement-value';

/** The member's plans for retirement, from the answers that their score is based on; null if there are none. */
export async function getPlans(): Promise<RetirementPlans | null> {
  const wallet = await GetData().then(
    (data) => data.wallet,
    () => null,
  );
  return wallet?.retirementInfo ? { ...wallet.retirementInfo, age: wallet.age } : null;
}

/** Opens the form for a new asset. Returns its id, or null if none was added. */
export async function addAsset(
  host: ngModalDialog,
  kind: AssetKind,
  { loanLinkId, came_from }: Pick<AssetDetailData, 'loanLinkId' | 'came_from'>,
): Promise<string | null> {
  const [loanList, plans, glossary] = await Promise.all([
    TuReportFetch().then(
      (report) => loansFor(kind, report),
      () => [],
    ),
    kind === 'other' ? getPlans() : null,
    kind === 'other' ? GetGlossary().catch(() => ({})) : {},
  ]);
  let form: AssetDetailOv | undefined;
  const opened = (component: unknown): void => void (form = component as AssetDetailOv);
  const data = { kind, loanList, plans, glossary, loanLinkId, came_from };
  const id = await host.Ask(AssetDetailOv, data, { opened });
  // The asset is saved before the overlay shows its value, and members can close that in any way.
  return id ?? form?.added_id ?? null;
}
