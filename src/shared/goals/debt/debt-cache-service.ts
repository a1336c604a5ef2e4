import { computed, inject, Injectable, signal } from '@angular/core';
import type { DebtGraph, DebtPlan, DebtRole, DebtStanding, DebtToolStatus } from '../../../../contract/debt-payoff.ts';
import type { BureauReport, TradelineRecord } from '../../../../contract/report.ts';
import { API, HttpFailure, type Once } from '../../api/api';
import { ownId } from '../../api/own-id';
import { onForget } from '../../core/forget';
import { DataModule } from '../../data/data-module';
import { orNothing } from '../../data/or-nothing';
import { FetchDebtToolEligibility } from '../../data/profile-data';
import { TuReportFetch } from '../../data/report-data';
import { inOrder } from '../../util/objects';
import { debtCategories, payoffValues, type PayoffPlanRow, planRow } from './debt-rules';

interface Known {
  report: BureauReport;
  status: DebtToolStatus;
  plan: DebtPlan;
  graph: DebtGraph;
}

export interface Debt {
  record: TradelineRecord;
  standing: DebtStanding;
}

const calculator = 'debt-tool:/calculator';

/** The member's debts and their payoff plan. All pages that show them are updated when they change. */
@Injectable({ providedIn: 'root' })
export class DebtCacheService {
  readonly known = signal<Known | null>(null);

  readonly userType = computed(() => this.known()?.status.userType ?? 'New');
  readonly pastDueScore = computed(() => this.known()?.status.pastDueScore);
  /** False if there are only collections without terms and deferred loans, which have no payments to plan. */
  readonly has_calculator = computed(() => this.debts().some(({ standing }) => standing.role === 'plan'));
  readonly graph = computed(() => this.known()?.graph ?? {});
  readonly values = computed(() => {
    const plan = this.known()?.plan;
    return plan ? payoffValues(plan) : null;
  });
  readonly debts = computed((): Debt[] => {
    const { report, status } = this.known() ?? {};
    const opened = Object.values(report?.accounts.tradelines.opened ?? {}).flat();
    return (status?.accounts ?? []).flatMap((standing) => {
      const record = opened.find(({ tradeLineLogicalId }) => tradeLineLogicalId === standing.logicalId);
      return record ? { record, standing } : [];
    });
  });

  constructor() {
    onForget(() => this.known.set(null));
  }

  /** The rows are in the order of the credit report, which members know, not sorted by cost. */
  Rows(...roles: DebtRole[]): PayoffPlanRow[] {
    const payoffs = this.known()?.plan.accounts ?? [];
    return this.debts()
      .filter(({ standing }) => roles.includes(standing.role))
      .map(({ record, standing }) =>
        planRow(
          record,
          standing,
          payoffs.find(({ logicalId }) => logicalId === standing.logicalId),
        ),
      );
  }
}

/** Loads the data of `DebtCacheService`. */
@Injectable({ providedIn: 'root' })
export class DebtStatusService {
  private readonly _cache = inject(DebtCacheService);

  async Load(): Promise<void> {
    const [report, status, history] = await Promise.all([
      TuReportFetch(),
      FetchDebtToolEligibility(),
      // The plan works without the history.
      orNothing(
        DataModule.ResponseAsk<{ graph: DebtGraph }>('debt-tool:/graph', () =>
          API.fetch({ data: { action: 'get-debt-graph' }, retry: 1, silent: true }),
        ),
      ),
    ]);
    if (!status) throw new HttpFailure(0);
    const plan = await DataModule.ResponseAsk<DebtPlan>(calculator, async () =>
      this._Ask(0, (await FetchDebtToolEligibility()) ?? status),
    );
    this._cache.known.set({ report, status, plan, graph: inOrder(history?.graph ?? {}, Object.keys(debtCategories)) });
  }

  /** Calculates the plan for another monthly amount. If the service refuses, the current plan stays. */
  async Calculate(amount: number, once: Pick<Once, 'once'>): Promise<DebtPlan> {
    const known = this._cache.known();
    if (!known) throw new HttpFailure(0);
    const plan = await this._Ask(amount, known.status, once);
    DataModule.ResponseSet(calculator, plan);
    this._cache.known.set({ ...known, plan });
    return plan;
  }

  /** 0 only asks for the plan. Any other amount is saved. */
  private _Ask(monthlyAmount: number, { userType }: DebtToolStatus, once = ownId()) {
    const data = { monthlyAmount, missingInfo: userType === 'MissingInfo', Experience: userType };
    return API.fetch({ data: { action: 'calculate-debt', ...data }, events: false, ...once });
  }
}
