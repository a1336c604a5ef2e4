/*
 * Shows how well the member is prepared for retirement, and edits the pension details and the
 * sources of income and savings behind it. The first page reads a step from the query: an empty
 * step means the results, any other opens the wizard. The second page takes a kind and an optional
 * source from the path and shows either the list of that kind or one form. Both guards load the
 * shared source data and lead away from a source that has been removed, so no form opens for it.
 */
import { Component, computed, inject, signal } from '@angular/core';
import next from '@phosphor-icons/core/regular/caret-right.svg';
import { navigateTo } from '../../shared/core/navigate';
import { Chart } from '../../shared/display/chart/chart';
import type { ChartPoint } from '../../shared/display/chart/plot';
import { pageParts } from '../../shared/forms/page-parts';
import { CurrentPage } from '../../shared/page/current-page';
import { type Address, pageRoutes, redirectTo } from '../../shared/page/route-guard';
import { VelmoraPage } from '../../shared/page/route-page';
import { mayEdit } from '../../shared/session/user-session';
import { AnswerForm } from './answer-form';
import { ComponentScore } from './component-score';
import { componentAddress, componentsOf, missingInput } from './components';
import { IncomeWizard } from './income-wizard';
import { pensionEditor, sourceEditor } from './source-editors';
import { ScoreGuard } from './qm-guard';
import { sourceData } from './source-data';
import { SourceList } from './source-list';
import {
  accountsOf,
  dollars,
  isKind,
  isRemoved,
  isSelected,
  type Kind,
  kinds,
  kindTexts,
  known,
  lastStart,
  main_url,
  monthOf,
  rowsOf,
  sourceAt,
  type SourceData,
  titleOf,
  totalsOf,
} from './sources';
import { TipList } from './tip-list';
import { tipsFor } from './tips';
import { withoutBars } from './without-bars';

interface IncomeData extends SourceData {
  /** The step of the wizard, by its name in the address. */
  step: string;
  /** The key of the source whose form is open in that step; null while its list is shown. */
  source: string | null;
}

class QMIncGuard extends ScoreGuard<IncomeData> {
  async onEnter({ query }: Address): Promise<IncomeData> {
    // The cast only informs the compiler; the values still come straight from the address. A
    // missing step becomes the empty text that the page later replaces with its own choice, and a
    // missing source becomes null.
    const { step = '', source = null } = query as { step?: string; source?: string };
    const data = await sourceData();
    // Needs the wallet, so it can't run before the data is loaded. A removed source leads to the
    // list of its kind in the same step. Steps that aren't a kind skip the check.
    if (source !== null && isKind(step) && isRemoved(data.wallet, step, source)) redirectTo(`${main_url}?step=${step}`);
    return { ...data, step, source };
  }
}

/** How well the member is prepared for retirement. Missing data is asked for first. */
@Component({
  selector: 'quillmark-income',
  imports: [Chart, ComponentScore, IncomeWizard, pageParts, TipList],
  templateUrl: 'quillmark-income.html',
  styleUrls: ['source-rows.scss', 'quillmark-income.scss'],
})
export class QMIncome extends VelmoraPage<IncomeData> {
  protected readonly may_edit = mayEdit();
  protected readonly next = next;
  protected readonly main_url = main_url;
  protected readonly kindTexts = kindTexts;
  protected readonly dollars = dollars;

  protected readonly component = computed(() => componentsOf(this.data().wallet).retirement);
  /** Empty for the results. Members without results start with the first step. */
  protected readonly step = computed(() => {
    const { step, wallet } = this.data();
    // Comes before the address is looked at, so a guest who opens a link with ?step= still sees
    // the results.
    if (!this.may_edit) return '';
    // A step in the address wins. Without one, only an explicit false opens the results: a wallet
    // without retirementInfo gives undefined and starts with 'pension'.
    return step || (wallet.retirementInfo?.retirementInfoNeeded === false ? '' : 'pension');
  });
  protected readonly tips = computed(() => tipsFor('retirement', this.data().wallet));

  /**
   * Everything the results show about the plan, or null when there is no needed amount or no
   * retirement info. Readers such as savings have to allow for null.
   */
  protected readonly plan = computed(() => {
    const { retirementPlan, retirementInfo, incomeInfo, age } = this.data().wallet;
    if (!retirementPlan?.needed || !retirementInfo) return null;
    const { needed, fromIncome, fromSavings } = retirementPlan;
    const { retired, retirementAge } = retirementInfo;
    // At age 40 with a retirement age of 65 this gives 'When you retire at 65'. At 65 or later it
    // gives 'If you retired now'. Members who have retired get their own title below instead.
    const plans = retirementAge > age ? `When you retire at ${retirementAge}` : 'If you retired now';
    // The share is a percentage for display and stops at 100: with 4000 needed, 3000 gives 75, and
    // 5000 gives 100 rather than 125. The amount in has isn't limited. ends is true when at least
    // one income source lasts until a chosen end and hasn't ended yet.
    return {
      ...retirementPlan,
      title: retired ? 'Your retirement' : plans,
      has: fromIncome + fromSavings,
      start: lastStart(this.data().wallet),
      ends: incomeInfo?.incomeSources.some(({ incomeLastsOption: lasts, ended }) => lasts === 'Other' && !ended),
      share: Math.min(100, needed ? ((fromIncome + fromSavings) / needed) * 100 : 100),
    };
  });
  protected readonly expand = signal(false);
  /**
   * The balances have no dates of their own. The first belongs to the current year and each later
   * one to the year after, so in 2030 the third entry gets 2032-01-01. Without a plan the list is
   * empty.
   */
  protected readonly savings = computed((): ChartPoint[] => {
    const year = new Date().getFullYear();
    return (this.plan()?.savings ?? []).map(({ balance }, i) => ({ date: `${year + i}-01-01`, value: balance }));
  });

  /**
   * Kinds without rows are left out; others lists those instead, so each kind is in exactly one of
   * the two lists.
   */
  protected readonly items = computed(() =>
    kinds
      .filter((kind) => rowsOf(this.data().wallet, kind).length)
      .map((kind) => ({ kind, title: kindTexts[kind].title, ...totalsOf(this.data().wallet, kind) })),
  );
  /**
   * Pairs of a kind and the text that offers to add it.
   */
  protected readonly others = computed(() =>
    kinds.filter((kind) => !this.items().some((item) => item.kind === kind)).map((kind) => [kind, kindTexts[kind].add]),
  );
  /** The first kind that the member has selected without entering any details. */
  protected readonly unfinished = computed(() => {
    const { wallet } = this.data();
    // Undefined when each selected kind has at least one row. The order of kinds decides which one
    // comes first.
    return kinds.find((kind) => isSelected(wallet, kind) && !rowsOf(wallet, kind).length);
  });
  protected readonly retires = computed(() => {
    const { retirementInfo } = this.data().wallet;
    if (retirementInfo?.retired) return 'Retired';
    // A missing retirement age and an age of 0 both give the dash.
    return retirementInfo?.retirementAge ? `At ${retirementInfo.retirementAge}` : '—';
  });
  protected readonly needs_emergency = computed(() => missingInput(this.data().wallet.quillMark));

  constructor() {
    super();
    // The step is an empty text for the results and a name in the wizard, so the condition holds
    // throughout the wizard.
    withoutBars(() => !!this.step());
  }

  /**
   * Goes through the address rather than a local signal, so QMIncGuard reads the step like any
   * other link to the wizard.
   */
  protected Resume(kind: Kind): void {
    navigateTo(`${main_url}?step=${kind}`);
  }

  protected MoveToEmergency(): void {
    navigateTo(componentAddress('emergency', this.needs_emergency()));
  }
}

interface KindData extends SourceData {
  form_type: Kind | 'pension';
  /** The key of the source to change; null for the list. */
  source: string | null;
}

/**
 * Checks the two path parameters in turn: first the kind, which needs no data, then the source,
 * which needs the wallet.
 */
class QMKindGuard extends ScoreGuard<KindData> {
  async onEnter({ params }: Address): Promise<KindData> {
    const { kind, source = null } = params;
    // 'pension' isn't one of the kinds but has a form here, so it is let through by name. The code
    // below relies on kind being valid from here on.
    if (kind !== 'pension' && !isKind(kind)) redirectTo(main_url);
    const data = await sourceData();
    // Pension details have no removable source, so the check is for real kinds. A removed source
    // leads to the list of its kind, where source is null and this check doesn't run again.
    if (source !== null && kind !== 'pension' && isRemoved(data.wallet, kind, source))
      redirectTo(`${main_url}/${kind}`);
    return { ...data, form_type: kind, source };
  }
}

/** The sources of one kind, or the form of one source. */
@Component({
  selector: 'quillmark-sources',
  imports: [AnswerForm, pageParts, SourceList],
  template: `
    <page-head with_back [title]="title()" />
    <div class="qf-main narrow">
      @if (editor(); as editor) {
        @if (account(); as account) {
          <p>
            {{ dollars(account.balance) }} now.
            <a class="qf-link plain" [routerLink]="'/accounts/' + account.financialAccountId">See this account</a>
          </p>
        }
        <answer-form [editor]="editor" (saved)="OnSave()">
          @if (data().form_type === 'pension') {
            <p>
              Monthly expenses:
              <a class="qf-link plain" routerLink="/quillmark/spending/expenses">{{ expenses() }}</a>
            </p>
          }
        </answer-form>
      } @else {
        <source-list [kind]="$any(data().form_type)" [record]="data().wallet" (edit)="EditInfo($event)" />
      }
    </div>
  `,
  styles: `
    p {
      margin: 0;
    }
  `,
})
export class QMIncComponent extends VelmoraPage<KindData> {
  protected readonly dollars = dollars;
  private readonly _page = inject(CurrentPage);

  /**
   * Null makes the template show the list. Pension has a single form, so its editor ignores the
   * source; for the other kinds a source in the address opens that source's form.
   */
  protected readonly editor = computed(() => {
    const { form_type, source } = this.data();
    if (form_type === 'pension') return pensionEditor(this.data());
    return source === null ? null : sourceEditor(form_type, source, this.data());
  });
  /**
   * Investments and bank accounts are the two kinds looked up here. For other kinds, and for the
   * list, the result is undefined and the line with the balance is left out.
   */
  protected readonly account = computed(() => {
    const { form_type, source, wallet } = this.data();
    const is_account = form_type === 'investment' || form_type === 'bank';
    return is_account && source !== null ? sourceAt(accountsOf(wallet, form_type), source) : undefined;
  });
  protected readonly title = computed(() => {
    const { form_type, source, wallet } = this.data();
    return form_type === 'pension' ? 'Retirement Details' : titleOf(wallet, form_type, source);
  });
  protected readonly expenses = computed(() => known(monthOf(this.data().wallet).expenses));

  /**
   * Adds the source to the path. The longer address loads the same page again with a source, which
   * makes editor return a form.
   */
  protected EditInfo(source: string): void {
    navigateTo(`${main_url}/${this.data().form_type}/${source}`);
  }

  protected OnSave(): void {
    this._page.Back();
  }
}

export const RoutePageModule = pageRoutes(QMIncome, QMIncGuard);
/**
 * Serves both addresses under the income page, with and without a source.
 */
export const SourcesPageModule = pageRoutes(QMIncComponent, QMKindGuard);
