import { GetUpgradePlan } from '../../../shared/data/account-data';
import { FetchDebtToolEligibility, ProfileFetch } from '../../../shared/data/profile-data';
import { GetData } from '../../../shared/data/quillmark-data';
import { TuReportFetch } from '../../../shared/data/report-data';
import { type Address, RouteGuard } from '../../../shared/page/route-guard';
import { getSignOn } from '../../../shared/session/user-session';

/** What the older pages read, by the names under which they look for it. */
const sources = {
  report: TuReportFetch,
  profile: () => ProfileFetch(),
  debteligibility: FetchDebtToolEligibility,
  quillmark: GetData,
  upgradePlans: () => GetUpgradePlan(getSignOn()?.groupId ?? null),
};

type Member = keyof typeof sources;
export type OlderData = { [Name in Member]?: Awaited<ReturnType<(typeof sources)[Name]>> };

const main: Member[] = ['report', 'profile', 'debteligibility', 'quillmark', 'upgradePlans'];
/** Pages that read less. */
const pages: Record<string, Member[]> = { 'holiday-budget': ['report', 'profile'] };
/** Without these a page has nothing to show. */
const required: Member[] = ['report', 'profile'];

/** Gathers for the older application, so that it doesn't ask for what the app already has. */
export class NG1DataGuard extends RouteGuard<OlderData> {
  onEnter({ segments }: Address): Promise<OlderData> {
    const names = pages[segments.at(-1) ?? ''];
    return names ? this._Gather(names) : this._GetMainVelmoraData();
  }

  protected _GetMainVelmoraData(): Promise<OlderData> {
    return this._Gather(main);
  }

  private async _Gather(names: Member[]): Promise<OlderData> {
    const found = await Promise.all(
      names.map(async (name): Promise<[Member, unknown][]> => {
        const asked: Promise<unknown> = sources[name]();
        if (required.includes(name)) return [[name, await asked]];
        const value = await asked.catch(() => undefined);
        return value === undefined ? [] : [[name, value]];
      }),
    );
    return Object.fromEntries(found.flat());
  }
}
