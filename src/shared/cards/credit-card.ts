/*
 * Answers questions about one card from its raw record, as texts, numbers or flags ready to show.
 * Simple getters pass their possible keys to the readers of the base class, and missing values
 * mostly come out as "None" or "N/A". Other methods build on these answers: the accepted levels
 * and the secured and prepaid checks lead to the approval odds, and the viewer's sign-in state
 * affects what counts as an affiliate card. The record is mostly read at each call. The exceptions
 * are a few fields set in the constructor and one remembered flag, and whether the details are
 * open is kept in a signal.
 */
import { signal, type WritableSignal } from '@angular/core';
import type { CardRecord } from '../../../contract/cards.ts';
import { baseUrl } from '../core/addresses';
import { AppData } from '../http/app-data';
import { type Pairs, withQuery } from '../pixels/pixel';
import { hasSession } from '../session/user-session';
import { parseRatingsInfo, type RatingsInfo } from '../util/product-texts';
import { CardFacts, isEmpty, isYes, listOf, none_if_empty, textOf } from './card-facts';
import { GetApprLook, GetCreditLook, type Look, lowestLevel, lowestScore, type Odds, oddsFor } from './credit-levels';

/**
 * Sets the order of the text from getMinCreditTexts: a record with Good, Excellent gives
 * "Excellent, Good". It is not a ranking, as Bad stands before Fair, so the lowest level can't be
 * read off its position.
 */
const levels = ['Excellent', 'Bad', 'Fair', 'Good', 'Limited History'];

/** A text that opens the card's details when it is tapped. */
const opener = (type: 'rewards' | 'balance', text: string): string =>
  `<span class="qf-link plain link details-open" role="button" tabindex="0" data-type="${type}">${text}</span>`;

/**
 * Everything that can be said about a credit card. Records from different sources have different keys. Each getter
 * knows its keys, and which of them comes first. Most texts may contain markup.
 */
export class CreditCard extends CardFacts {
  readonly pid: string;
  /**
   * Belongs to this object, not to the record. A second CreditCard for the same record opens and
   * closes on its own.
   */
  readonly fulldetails: WritableSignal<boolean>;
  readonly show_terms_apply: boolean;
  readonly activation_fee: string;
  readonly monthly_fee: string;
  readonly sig_txn_fee: string;
  /**
   * null means not worked out yet. hasPurchaseIntroApr fills it at its first call.
   */
  private _HAS_PIAPR: boolean | null = null;

  constructor(
    data: CardRecord,
    /** Whether the viewer is signed in. */
    readonly ace = hasSession(),
    details_open = false,
  ) {
    // The getters are arrow functions in fields, which exist only once super has returned. The
    // lines below may call them, but the base constructor could not.
    super(data);
    this.fulldetails = signal(details_open);
    // Addresses and the comparison use this form of the id: 123 becomes 123c.
    this.pid = `${this.getId()}c`;
    this.show_terms_apply = isYes(this._Read('show_terms_apply', 'ShowTermsApply', 'SHOW_TERMS_APPLY'));
    this.activation_fee = none_if_empty(this._Read('activation_fee', 'ActivationFee', 'ACTIVATION_FEE'));
    this.monthly_fee = this.getMonthlyFee();
    this.sig_txn_fee = none_if_empty(this._Read('sig_txn_fee', 'SignatureTransactionFee', 'SIG_TXN_FEE'));
  }

  // ---- name and type

  getId = (): string => this._Text('id', 'Id', 'ID');
  getName = (): string => this._Text('name', 'Name', 'NAME');
  /** The name for screen readers, without signs that they read out badly. */
  getNameVO = (): string => this.getName().replace(/<[^>]*>|[®™℠*]/g, '');
  getIssuer = (): string => this._Text('issuer', 'Issuer', 'ISSUER');
  getCardType = (): string => this._Text('card_type', 'CardType', 'CARD_TYPE');

  /**
   * Only the start of the type counts, in upper or lower case, so words may follow it.
   */
  isPrepaid = (): boolean => /^PREPAID/i.test(this.getCardType());
  isChargeCard = (): boolean => /^CHARGE/i.test(this.getCardType());
  /**
   * The type must be exactly "secured" or "secured card" in any case. With other types, a deposit
   * alone still makes the card a secured one.
   */
  isSecured = (): boolean => /^SECURED( CARD)?$/i.test(this.getCardType()) || this.isSecure2();
  /** Whether the card requires a deposit, whatever its type says. */
  isSecure2 = (): boolean => !isEmpty(this._Read('min_deposit', 'MinSecurityDeposit', 'MIN_SECURITY_DEPOSIT'));

  /**
   * This check and the next ones look at the start of the issuer's name: words after it don't
   * matter, words before it do.
   */
  isCapitalOne = (): boolean => /^capital one/i.test(this.getIssuer());
  isIssuerChase = (): boolean => /^chase/i.test(this.getIssuer());
  isIssuerBankOfAmerica = (): boolean => /^bank of america/i.test(this.getIssuer());
  HSBCWithMonitoringUrl = (): boolean => /^hsbc/i.test(this.getIssuer()) && this._IsMonitored();
  americanExpressWithMonitoringUrl = (): boolean => /^american express/i.test(this.getIssuer()) && this._IsMonitored();

  private _IsMonitored(): boolean {
    // Any monitoring address will do. The two issuer checks above need it in addition to the name,
    // and _has_rates builds on them.
    return Boolean(this._Value('monitoring_url', 'MonitoringUrl', 'MONITORING_URL'));
  }

  isSponsor = (): boolean => isYes(this._Read('sponsor', 'Sponsor', 'SPONSOR'));

  /**
   * With basic, only the record's own flags count. Otherwise the viewer matters too: scope "O"
   * excludes signed-in viewers and "I" excludes signed-out ones, while a record without a scope
   * passes for both.
   */
  isAffiliateLink(basic = false): boolean {
    const affiliate = Boolean(this._Value('Affiliate', 'AFFILIATE_LINK')) || this.isSponsor();
    if (basic) return affiliate;
    if (this.data['LOGGED_IN_ONLY'] && !this.ace) return false;
    return affiliate && this.data['aff_inf_scope'] !== (this.ace ? 'O' : 'I');
  }

  // ---- picture and addresses

  getImageName = (): string => this._Text('img_name', 'ImageName', 'IMAGE_NAME');

  /**
   * A full name goes first and ignores size and prepaid. An embedded picture is returned as it is,
   * and a card without a name gives null. Otherwise the path is put together: a.png of a prepaid
   * card at size 152 becomes common/product/images/prepaidcards/152/a.png, with cdn_url in front
   * if there is one.
   */
  getImageSrc(size = 500, prepaid = this.isPrepaid()): string | null {
    const whole = this._Value('img_name_full', 'IMAGE_NAME_FULL');
    if (whole) return textOf(whole);
    const name = this.getImageName();
    if (!name || name.startsWith('data:image')) return name || null;
    const folder = prepaid ? 'prepaidcards' : 'creditcards';
    return `${AppData.getKey('cdn_url') ?? ''}common/product/images/${folder}/${size}/${name}`;
  }

  getDetailsPage(base = baseUrl(), query: Pairs = this.data._detailsUTM ?? {}): string {
    const page = textOf(this._Value('details_page', 'DETAILS_HTML_PAGE_NAME', 'DetailsHtmlPageName'));
    // A bare name such as sample-123c gets "/d/" in front. A page that already contains "/d/" is
    // joined to the base directly, so it has to bring its own leading slash.
    return withQuery(base + (page.includes('/d/') ? page : `/d/${page}`), query);
  }

  /** Empty if the card has a tracking address that the caller must open itself. */
  getApplyLink(base = baseUrl()): string {
    // A tracking address is returned unchanged, so base and _applyUTM only affect our own address.
    const { tracking_url, manual_apply } = this.data;
    if (tracking_url) return manual_apply ? '' : tracking_url;
    return withQuery(`${base}/r/?id=${this.pid}`, this.data._applyUTM ?? {});
  }

  /**
   * Without an address in the record, this is our own apply address with rf=1 added, and without
   * _applyUTM.
   */
  getRatesLink = (): string => textOf(this.data['rates_fees_url']) || `${baseUrl()}/r/?id=${this.pid}&rf=1`;
  hasTerms = (): boolean => this.hasRates() && this.show_terms_apply;
  hasRates = (): boolean => this._has_rates();

  /**
   * An address for the rates settles it. Otherwise, monitored partner issuers and a few listed
   * cards count only while the card is an affiliate card for this viewer. Either of the two show
   * flags is enough without that condition.
   */
  _has_rates(): boolean {
    if (this.data['rates_fees_url']) return true;
    // Compared with the plain id, not with pid, which ends in "c".
    const named = ['2156', '1667', '3292'].includes(this.getId());
    const partner = this.HSBCWithMonitoringUrl() || this.americanExpressWithMonitoringUrl() || named;
    return (
      (partner && this.isAffiliateLink()) || isYes(this.data.show_rates_fees) || isYes(this.data['SHOW_RATES_FEES'])
    );
  }

  // ---- ratings

  getRating = (): number => this._Number('rating', 'Rating', 'RATING');
  getVotes = (): number => this._Number('votes', 'Votes', 'VOTES');
  getEditorsRatingSource = (): string =>
    this._Text('editors_rating_source', 'EditorsRatingSource', 'EDITORS_RATING_SOURCE');
  getCustomRating = (): number => this._Number('custom_rating', 'CustomRating', 'CUSTOM_RATING');
  getMaxQfRating = (): number => this._Number('max_qf_rating', 'MaxQfRating', 'MAX_QF_RATING');
  isCustomEditorsRating = (): boolean => this.getEditorsRatingSource() === 'Custom';

  /** null if our editors haven't rated the card. */
  getFinalQFRating(): number | null {
    if (!this.getEditorsRatingSource()) return null;
    // There is no fallback between the two ratings: a custom source with only max_qf_rating set
    // gives null. A rating of 0 also becomes null, so it counts as not rated.
    return (this.isCustomEditorsRating() ? this.getCustomRating() : this.getMaxQfRating()) || null;
  }

  getEditorRating = (): number => this._Number('editor_rating', 'EditorRating', 'EDITOR_RATING');
  getUserReview = (): number => this.getRating();
  getMarketComparison = (): number => this._Number('market_comparison', 'MarketComparison', 'MARKET_COMPARISON');

  /** The parts of our rating, as far as they are known. */
  getQFRatingDistribution = (): { label: string; value: number }[] =>
    [
      { label: 'Editor’s Rating', value: this.getEditorRating() },
      { label: 'User Reviews', value: this.getUserReview() },
      { label: 'Market Comparison', value: this.getMarketComparison() },
    ].filter(({ value }) => value > 0);

  /** The card's scores in the category where it is best. */
  getCompDistribution(): { label: string; value: number }[] {
    // The total and the category's name are stored beside the scores. Unfiltered, they would be
    // listed as scores, and a name such as Travel would become NaN.
    return Object.entries(this.getConvertedRatingsInfoStrAsObj()['all'] ?? {})
      .filter(([key]) => key !== 'total' && key !== 'need_name_alias')
      .map(([label, value]) => ({ label, value: Number(value) }));
  }

  /** Scores by customer need. "all" holds those of the need with the highest total. */
  getConvertedRatingsInfoStrAsObj(): RatingsInfo['ratings'] {
    // A string still has to be parsed, while an object is returned as it is. A missing value
    // becomes an empty object, so callers can ask for "all" without checking first.
    const info = this.data['RATINGS_INFO_STR'];
    return typeof info === 'string' ? parseRatingsInfo(info).ratings : ((info ?? {}) as RatingsInfo['ratings']);
  }

  // ---- required credit and approval odds

  getMinCreditTexts(): string {
    const { MIN_CREDIT_TEXTS: texts } = this.data;
    // A ready-made text is returned as it stands, neither sorted nor limited to the known levels.
    if (texts && typeof texts === 'string') return texts;
    // The named key sets the comparison only when the short key is missing altogether. Both sides
    // are then lowered, so "GOOD or fair" gives "Fair, Good". Texts from the other keys must match
    // the levels exactly.
    const named = !('min_credit_reqd' in this.data) && 'MinCreditRequired' in this.data;
    const [needed, inSameCase] = named
      ? [this._MinCredit().toLowerCase(), (level: string) => level.toLowerCase()]
      : [this._MinCredit(), (level: string) => level];
    // Each level is looked for as a part of the text, so "No Credit/Limited History" yields
    // Limited History. Without a match the result is empty.
    return levels.filter((level) => needed.includes(inSameCase(level))).join(', ');
  }

  private _MinCredit(): string {
    const needed = this._Read('min_credit_reqd', 'MinCreditRequired', 'MIN_CREDIT_REQUIRED');
    return Array.isArray(needed) ? needed.join(', ') : textOf(needed);
  }

  /** The lowest level of credit that is accepted. */
  private _Level(): string {
    return lowestLevel(this.getMinCreditTexts());
  }

  /** "Good Credit"; with true, the class of that level. */
  getMinCreditRequired(look: true): Look;
  getMinCreditRequired(look?: false): string;
  getMinCreditRequired(look = false): string {
    const level = this._Level();
    if (look) return GetCreditLook(level);
    // Limited History stays without the word "Credit", and an empty level becomes "N/A".
    return level && level !== 'Limited History' ? `${level} Credit` : level || 'N/A';
  }

  isLimitedUse(): boolean {
    // Takes the first key that exists, even if it is empty, and ignores the rest. A list is turned
    // into one text, so "bad" is found in it as well.
    const key = ['min_credit_reqd', 'MIN_CREDIT_REQUIRED', 'MinCreditRequired'].find((name) => name in this.data);
    return this.isSecured() || (key !== undefined && /bad/i.test(String(this.data[key])));
  }

  getMinimumCreditScore(): string {
    // Only this key is read. Without it the answer is "N/A", whereas a level that is not in the
    // table gives an empty text.
    if (!('minimum_credit_needed' in this.data)) return 'N/A';
    // Only the score for Bad depends on the card: 500 as a rule, 300 if the card is secured.
    const scores: Record<string, string> = {
      'limited history': 'less than 3 years of credit history',
      bad: String(lowestScore('Bad', this.isSecured())),
      fair: '640',
      good: '700',
      excellent: '750',
    };
    return scores[textOf(this.data.minimum_credit_needed).toLowerCase()] ?? '';
  }

  hasApprovalOdds = (): boolean => Boolean(this.data.ApprovalOdds);

  getApprovalOdds(score?: number | null): Odds {
    const { ApprovalOdds: text } = this.data;
    // The lender's own wording goes before the score, so "Pre-Approved" stands even for a score of
    // 500.
    if (text) return { text, cls: GetApprLook(text) };
    // A score of 0 is treated like a missing one.
    return score ? this.getApprovalOddsByVantageScore(score) : { text: 'N/A', cls: '' };
  }

  getApprovalOddsByVantageScore(score: number): Odds {
    // Nobody looks at the score for a card that is only used with money that was paid in before.
    return oddsFor(score, this.getMinCreditTexts(), this.isSecured() || this.isPrepaid());
  }

  // ---- rates and fees

  getRegularPurchaseApr = (): string => this._Text('regular_apr', 'RegularAPR', 'REGULAR_APR');
  getPurchaseIntroApr = (): string => this._PurchaseIntro() || 'N/A';
  getBtIntroApr = (): string => this._TransferIntro() || 'N/A';
  getAnnualFee = (): string => none_if_empty(this._Read('annual_fee', 'AnnualFee', 'ANNUAL_FEE'));
  getMonthlyFee = (): string => none_if_empty(this._Read('monthly_fee', 'MonthlyFee', 'MONTHLY_FEE'));
  getOneTimeSetupFees = (): string => none_if_empty(this._Read('setup_fee', 'OneTimeSetupFees', 'ONE_TIME_SETUP_FEES'));
  getForeignFee = (): string => none_if_empty(this._Read('foreign_fee', 'ForeignFee', 'FOREIGN_FEE'));
  getMinSecurityDeposit = (): string =>
    none_if_empty(this._Read('min_deposit', 'MinSecurityDeposit', 'MIN_SECURITY_DEPOSIT'));

  /** The named key takes precedence. If it exists but is empty, the result is "N/A". */
  private _Intro(short: string, named: string): string {
    return named in this.data ? textOf(this.data[named]) || 'N/A' : textOf(this.data[short]);
  }
  private _PurchaseIntro(): string {
    // Only null or undefined leads on to the single rates. A combined text that is empty still
    // wins, and the card then has no intro rate.
    return textOf(this.data['p_intro_apr_combo'] ?? this._Intro('p_intro_apr', 'PurchaseIntroAPR'));
  }
  private _TransferIntro(): string {
    return textOf(this.data['bt_intro_apr_combo'] ?? this._Intro('bt_intro_apr', 'BalanceTransferIntroAPR'));
  }

  hasPurchaseIntroApr(): boolean {
    // Needs both an offer flag and a rate worth showing. With the flag "Y", a p_intro_apr of 0%
    // and an empty PurchaseIntroAPR, the rate reads "N/A" and the result is false. The result is
    // remembered, so later changes to the record have no effect on it.
    return (this._HAS_PIAPR ??=
      (Boolean(this._Value('OffersIntroPchApr', 'OFFERS_PURCHASE_INTRO_APR')) ||
        this.data.offers_p_intro_apr === 'Y') &&
      !['', 'N/A'].includes(this._PurchaseIntro()));
  }

  hasComboBtIntroApr = (): boolean => !isEmpty(this.data['bt_intro_apr_combo']);

  hasBtIntroApr(): boolean {
    const offered =
      this.data.offers_bt_intro_apr === 'Y' ||
      Boolean(this._Value('OFFERS_BT_INTRO_APR', 'OffersIntroBalanceTransferApr'));
    // A combined rate counts only together with the offer flag.
    if (offered && this.hasComboBtIntroApr()) return true;
    const text = this.data['BalanceTransferIntroAPRText'];
    // This text is enough without the flag. "Not Offered" does not rule the rate out yet, as the
    // last line still looks at the flag and the single rate.
    if (text && text !== 'Not Offered') return true;
    return offered && !['', 'N/A'].includes(this._Intro('bt_intro_apr', 'BalanceTransferIntroAPR'));
  }

  getBtFee(plain = false, no_na = false, short_link = false): string {
    // The short key wins as soon as it exists, even if it is empty.
    const fee = 'bt_fee' in this.data ? this.data.bt_fee : this.data['BalanceTransferFee'];
    // For these issuers the fee itself is replaced by a link that opens the details, unless plain
    // is asked for. no_na has no influence here.
    if (this.isIssuerChase() || this.isIssuerBankOfAmerica())
      return plain
        ? none_if_empty(fee)
        : opener('balance', short_link ? 'See Details' : 'See Details for Transfer Fee');
    // With no_na, a fee of "N/A" reads "None".
    return no_na && fee === 'N/A' ? 'None' : none_if_empty(fee);
  }

  // ---- rewards

  hasRewards = (): boolean =>
    'OffersRewards' in this.data ? Boolean(this.data['OffersRewards']) : this.data.rewards === 'Y';
  isLinkedRewardsRate = (): boolean => isYes(this._Read('rew_linked', 'LinkedRewardsRate', 'LINKED_REWARDS_RATE'));

  getRewardsEarnRate(plain = false): string {
    const rate = none_if_empty(this._Read('rew_earn_rt', 'EarnRate', 'REWARDS_EARN_RATE'));
    // A linked rate can be tapped to open the details, which toggleDetailsChild takes care of.
    // "None" stays plain text, as there is nothing to look up.
    return rate === 'None' || plain || !this.isLinkedRewardsRate() ? rate : opener('rewards', rate);
  }

  getRewardsInitialBonus = (): string =>
    none_if_empty(this._Read('rew_init_bns', 'RewardsInitialBonus', 'REWARDS_INITIAL_BONUS'));
  getInitialBonusTooltip = (): string => textOf(this._Value('REWARDS_INITIAL_BONUS_TOOLTIP', 'rew_init_bns_tooltip'));
  hasInitialBonusTooltip = (): boolean => this.getInitialBonusTooltip() !== '';
  hasRewardsRateTooltip = (): boolean => this.getRewardsRateTooltip() !== '';

  getRewardsRateTooltip(): string {
    // The separator at the end is cut off before splitting, so "a__b__" gives the two items a and
    // b.
    const text = textOf(this._Value('REWARDS_RATE_TOOLTIP', 'rew_rate_tooltip')).replace(/__$/, '');
    const items = listOf(text, '__').map((item) => `<li>${item}</li>`);
    // Without items the result is empty rather than an empty list, which is what
    // hasRewardsRateTooltip tests for.
    return items.length ? `<ul class="rewards-tip-list">${items.join('')}</ul>` : '';
  }

  getRewards(): string[] {
    const { rew_dt: short, RewardsDetails: named } = this.data;
    // The type decides, not the content, so an empty short text still keeps the named one from
    // being read. The separators differ: "a__b" under the short key and "a_b" under the named key
    // both give a and b.
    if (Array.isArray(short) || typeof short === 'string') return listOf(short, '__');
    return typeof named === 'string' ? listOf(named, '_') : listOf(this.data['REWARD_DETAILS_BULLETS'], '__');
  }

  // ---- other texts

  getDescriptionArray(): string[] {
    const { description: short, Description: named } = this.data;
    if (Array.isArray(short) || typeof short === 'string') return listOf(short, '__');
    // Unlike the rewards, a named description is split at the double separator too.
    return listOf(typeof named === 'string' ? named : this.data['DESCRIPTION_ARRAY'], '__');
  }

  getTestBullets(): string[] {
    const { rew_dt: short, RewardsDetails: named } = this.data;
    // An empty text in rew_dt leads on to RewardsDetails here, while getRewards stops at it.
    const rewards = short ? listOf(short, '__') : listOf(named, '_');
    const link = `<a class="link" target="_blank" href="${this.getDetailsPage()}">More Details &amp; Reviews About ${this.getName()}</a>`;
    // The link comes last and doesn't depend on the record's texts, so the list has at least one
    // entry.
    return [...(this.hasRewards() ? rewards : []), ...this.getDescriptionArray(), link];
  }

  hasPros = (): boolean => this._Editors('pros') !== undefined;
  hasCons = (): boolean => this._Editors('cons') !== undefined;
  getPros = (): string[] => listOf(this._Editors('pros'), '|');
  getCons = (): string[] => listOf(this._Editors('cons'), '|');

  /**
   * Looks through the system texts before the custom ones, and for each of them at the upper-case
   * keys before the short ones. With "a|b" as the system text and "c" as the custom one, the
   * result is "a|b". undefined means that nothing was found, which hasPros and hasCons rely on.
   */
  private _Editors(side: 'pros' | 'cons'): unknown {
    const short = `editors_${side}`;
    const forms = [short.toUpperCase(), short] as const;
    for (const [source, end] of [['SYSTEM', '_system'] as const, ['CUSTOM', ''] as const])
      for (const form of forms) {
        const is_upper = form !== short;
        const value_source = this.data[form + (is_upper ? '_SOURCE' : '_source')];
        const value = this.data[form + (is_upper ? end.toUpperCase() : end)];
        // A text counts only if the source key of the same form names the source being searched,
        // in upper or lower case. Pros without a source are therefore ignored, and an empty text
        // lets the search go on.
        if (textOf(value_source).toUpperCase() === source && !isEmpty(value) && textOf(value) !== '') return value;
      }
    return undefined;
  }

  getEditorsReviewSnippet = (): string => this._Text('editors_review', 'EditorsReview', 'EDITORS_REVIEW');

  // ---- opening and closing the details

  toggleDetails(open = !this.fulldetails()): void {
    this.fulldetails.set(open);
  }

  /** Opens the details if the member tapped a link to them inside one of the card's texts. */
  toggleDetailsChild({ target }: Event): void {
    // closest also finds the link when the tap lands on an element inside it. Passing true means
    // that a second tap on such a link leaves the details open.
    if (target instanceof Element && target.closest('.details-open')) this.toggleDetails(true);
  }
}
