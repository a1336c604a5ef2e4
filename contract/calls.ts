import type { AboutCalls } from './about.ts';
import type { AccountPageCalls } from './account-pages.ts';
import type { AccountCalls } from './accounts.ts';
import type { AchievementCalls } from './achievements.ts';
import type { AssetCalls } from './assets.ts';
import type { BestOfCalls } from './best-of.ts';
import type { BudgetCalls } from './budget.ts';
import type { CalculatorCalls } from './calculators.ts';
import type { CardSavingsCalls } from './card-savings.ts';
import type { CardSearchCalls } from './card-search.ts';
import type { CardCalls } from './cards.ts';
import type { CategoryCalls } from './categories.ts';
import type { CheckoutCalls } from './checkout.ts';
import type { CreditBuilderCalls } from './credit-builder.ts';
import type { DashboardCalls } from './dashboard.ts';
import type { DebtPayoffCalls } from './debt-payoff.ts';
import type { EducationCalls } from './education.ts';
import type { FrameCalls } from './frame.ts';
import type { GoalCalls } from './goals.ts';
import type { HoldingCalls } from './holdings.ts';
import type { HolidayCalls } from './holiday.ts';
import type { HomepageCalls } from './homepage.ts';
import type { IdentityCalls } from './identity.ts';
import type { InstitutionCalls } from './institutions.ts';
import type { InsuranceCalls } from './insurance.ts';
import type { JoiningCalls } from './joining.ts';
import type { LinkingCalls } from './linking.ts';
import type { MarketplaceCalls } from './marketplace.ts';
import type { MonitoringCalls } from './monitoring.ts';
import type { NativeCalls } from './native.ts';
import type { NetWorthCalls } from './net-worth.ts';
import type { NewsCalls } from './news.ts';
import type { NotificationCalls } from './notifications.ts';
import type { OffersCalls } from './offers.ts';
import type { OutsideCalls } from './outside.ts';
import type { PlanCalls } from './plans.ts';
import type { ProductCalls } from './products.ts';
import type { ProfileCalls } from './profile.ts';
import type { ProfilesCalls } from './profiles.ts';
import type { ProgrammeCalls } from './programme.ts';
import type { PublicInfoCalls } from './public-info.ts';
import type { QuillmarkCalls } from './quillmark.ts';
import type { RatingCalls } from './ratings.ts';
import type { RecoveryCalls } from './recovery.ts';
import type { ReportCalls } from './report.ts';
import type { ReportsCalls } from './reports.ts';
import type { RuleCalls } from './rules.ts';
import type { ScoreChangeCalls } from './score-changes.ts';
import type { SearchCalls } from './search.ts';
import type { SessionCalls } from './session.ts';
import type { SettingsCalls } from './settings.ts';
import type { SimulatorCalls } from './simulator.ts';
import type { SpendingTrimmerCalls } from './spending-trimmer.ts';
import type { StockCalls } from './stocks.ts';
import type { TransactionEditCalls } from './transaction-edits.ts';
import type { TransactionCalls } from './transactions.ts';

/**
 * Every call by name. The client and the handlers are both checked against it. The service knows four forms: actions
 * ("login"), methods ("payments/GetPlan"), resources ("POST budgeting/rules/:id", with the id in `params`), and plain
 * addresses ("GET /sid.php").
 */
export interface Calls
  extends
    AboutCalls,
    AccountCalls,
    AccountPageCalls,
    AchievementCalls,
    AssetCalls,
    BestOfCalls,
    BudgetCalls,
    CalculatorCalls,
    CardCalls,
    CardSearchCalls,
    CardSavingsCalls,
    CategoryCalls,
    CheckoutCalls,
    CreditBuilderCalls,
    DashboardCalls,
    DebtPayoffCalls,
    EducationCalls,
    FrameCalls,
    GoalCalls,
    HoldingCalls,
    HolidayCalls,
    HomepageCalls,
    IdentityCalls,
    InstitutionCalls,
    InsuranceCalls,
    JoiningCalls,
    LinkingCalls,
    MarketplaceCalls,
    MonitoringCalls,
    NativeCalls,
    NetWorthCalls,
    NewsCalls,
    NotificationCalls,
    OffersCalls,
    OutsideCalls,
    PlanCalls,
    ProductCalls,
    ProfileCalls,
    ProfilesCalls,
    ProgrammeCalls,
    PublicInfoCalls,
    QuillmarkCalls,
    RatingCalls,
    RecoveryCalls,
    ReportCalls,
    ReportsCalls,
    RuleCalls,
    ScoreChangeCalls,
    SearchCalls,
    SessionCalls,
    SettingsCalls,
    SimulatorCalls,
    SpendingTrimmerCalls,
    StockCalls,
    TransactionCalls,
    TransactionEditCalls {}

export type CallName = keyof Calls;
export type Verb = 'GET' | 'POST' | 'DELETE';
export type Plain = Extract<CallName, `${Verb} /${string}`>;
type Resources = Exclude<Extract<CallName, `${Verb} ${string}`>, Plain>;
export type Method = Exclude<Extract<CallName, `${string}/${string}`>, Resources | Plain>;
export type Action = Exclude<CallName, Method | Resources | Plain>;

/** The paths that exist for a verb, and the call that verb and path name together. */
export type Path<V extends Verb> = Resources extends infer N ? (N extends `${V} ${infer P}` ? P : never) : never;
export type Resource<V extends Verb, P extends string> = Extract<CallName, `${V} ${P}`>;

/**
 * Besides its `answer`, an entry may have `data` and `params`, which go with the request, and `refused`: what a refusal
 * contains besides its message.
 */
export type Request<N extends CallName> = Omit<Calls[N], 'answer' | 'refused'>;
export type Fields<N extends CallName> = Calls[N] extends { data: infer Data } ? Data : object;
type Extras<N extends CallName> = Calls[N] extends { refused: infer More } ? Partial<More> : object;

/** Code that reads a payload has to check `error` first, or it doesn't compile. */
export type Answer<Payload, More = object> = (Payload & { error?: undefined }) | (Refused & More);
export type Reply<N extends CallName> = Answer<Calls[N]['answer'], Extras<N>>;

/** The answer of a refused call. Its status is 200. */
export interface Refused {
  error: true;
  /** A code, or a text for the member. */
  message?: string;
  /** With the message "validation error": what is wrong, field by field. */
  errors?: FieldError[];
  /** Set when the service behind the call failed, rather than the request. */
  http_code?: number;
}

export interface FieldError {
  parameterName?: string;
  message: string;
}
