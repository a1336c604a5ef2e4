/*
 * Tests one card against the filter values of a search. `filter` turns the value of each filter
 * into its choices and hands these to the private checks, which compare them with the card's texts
 * and codes. The first check that fails settles the result. The card keeps no search state, so the
 * same object can be tested again with other values.
 */
import type { SearchCard } from '../../../contract/card-search.ts';
import { CreditCard } from '../../shared/cards/credit-card';
import { type FilterValues, partsOf } from '../../shared/listing/filters';
import { cardFilters, type CardChoice, choicesOf, isCharge } from './card-filters';
import { issuers } from './issuers';

/** The choices that are checked; if none are, all choices of the filter. */
function chosenIn(values: FilterValues, id: string): readonly CardChoice[] {
  // An unknown id gives an empty list. For filters of another kind than "any", an empty list also
  // means that nothing is chosen, and the caller has to handle that.
  const filter = cardFilters.find((entry) => entry.id === id);
  const choices = filter ? choicesOf(filter) : [];
  const parts = partsOf(values[id] ?? '');
  return filter?.kind === 'any' && !parts.length ? choices : choices.filter(({ value }) => parts.includes(value));
}

/**
 * A choice without a regex never matches. Undefined text is tested as an empty string.
 */
const matches = (choices: readonly CardChoice[], text = ''): boolean => choices.some(({ regex }) => regex?.test(text));
/**
 * Drops everything before the first digit and all commas, then reads up to the first character
 * that can't continue the number: "$1,295 a year" gives 1295, "15.99% - 24.99%" gives 15.99. Text
 * without a digit gives null rather than NaN.
 */
const numberIn = (text: string): number | null => (/\d/.test(text) ? parseFloat(text.replace(/^\D+|,/g, '')) : null);

/** A card in the search that can check itself against the filters. */
export class STCreditCard extends CreditCard {
  constructor(override readonly data: SearchCard) {
    super(data);
  }

  /** The lower end, if the rate is a range. */
  getRegularRate = (): number | null => numberIn(this.getRegularPurchaseApr());
  /**
   * Text without digits, such as "None", counts as 0.
   */
  getYearlyFee = (): number => numberIn(this.getAnnualFee()) ?? 0;

  /** Whether the card passes all filters. `values` must have gone through `applied`. */
  filter(values: FilterValues): boolean {
    const chosen = (id: string): readonly CardChoice[] => chosenIn(values, id);
    const { FAKE_CARD_CLASSIFICATION: classification } = this.data;
    // A card without a classification isn't held to this filter.
    if (classification !== undefined && !matches(chosen('iam'), classification)) return false;
    // In a search for charge cards, the filters below don't count.
    if (isCharge(values)) return this.isChargeCard();

    // Both may contain nothing to test: no chosen credit level, or only chip choices without a
    // regex. The conditions below then let the card pass.
    const [credit, chip] = [chosen('mc'), chosen('emv')];
    return (
      (!credit.length || matches(credit, this.getMinCreditTexts())) &&
      chosen('iws').some(({ value }) => (value === 'sc') === this.isSecured()) &&
      chosen('iw').every(({ value }) => this._Offers(value, values, chosen('rw'))) &&
      this._IsFrom(chosen('inst')) &&
      (!values['bt'] || this._CostsToTransfer(chosen('bt'))) &&
      (chip.every(({ regex }) => !regex) || matches(chip, this.data.EMV_CHIP)) &&
      this._HasAll(chosen('only'), chosen('nw'))
    );
  }

  /**
   * `filter` calls this for each wanted feature, and all of them must be there. Of the reward
   * kinds, one is enough.
   */
  private _Offers(want: string, { reg }: FilterValues, rewards: readonly CardChoice[]): boolean {
    switch (want) {
      case 'pch':
        return this.hasPurchaseIntroApr() && this.getPurchaseIntroApr().startsWith('0%');
      case 'bt':
        return this.hasBtIntroApr() && this.getBtIntroApr().startsWith('0%');
      case 'reg':
        // A card without a readable rate counts as infinitely expensive, so it fails any finite
        // limit.
        return (this.getRegularRate() ?? Infinity) <= Number(reg);
      case 'af':
        return this.getAnnualFee() === 'None';
      default:
        return this.hasRewards() && rewards.some((kind) => matches([kind], this._RewardText(kind.value)));
    }
  }

  /**
   * Each kind of reward is recognized in a different field of the card, so the kinds have to be
   * matched one at a time.
   */
  private _RewardText(kind: string): string | undefined {
    if (kind === 'gas') return this.data.REWARDS_EXTRA_ON;
    return kind === 'ho' ? this.data.AFFINITY : this.data.REWARD_REDEMPTION;
  }

  private _IsFrom(chosen: readonly CardChoice[]): boolean {
    const { ISSUER_CODE: code = -1 } = this.data;
    // Issuers with a code are compared by code alone, the others by name. The default of -1 equals
    // no listed code. Code 5 finds Chase; a card whose issuer isn't in the list counts as "o".
    const own = issuers.find((issuer) => (issuer.code ? issuer.code === code : issuer.regex?.test(this.getIssuer())));
    return chosen.some(({ value }) => value === (own?.value ?? 'o'));
  }

  /**
   * Only called if a band is checked, because a fee without a percentage fails here.
   */
  private _CostsToTransfer(bands: readonly CardChoice[]): boolean {
    const fee = this.getBtFee(true);
    if (fee === 'None') return true;
    // Takes the whole part of the first percentage and limits it to 3 to 5, the outer bands: "$5
    // or 4.5%" gives 4, "2%" gives 3 and "8%" gives 5.
    const percent = Number(/(\d+)(\.\d+)?%/.exec(fee)?.[1] ?? 0);
    return percent > 0 && bands.some(({ value }) => value === String(Math.min(5, Math.max(3, percent))));
  }

  /** Store cards only appear if they are asked for. */
  private _HasAll(chosen: readonly CardChoice[], networks: readonly CardChoice[]): boolean {
    const { NETWORK: network, AFFINITY: affinity = '', ANY_IMAGE_ALLOWED: any_image } = this.data;
    const has: Record<string, boolean> = {
      ft: this.getForeignFee() === 'None',
      pic: Boolean(any_image),
      cha: /(Health & Social|Nature & Wildlife) Causes/i.test(affinity),
      stcrd: /Store Card/i.test(network ?? ''),
    };
    // A checked flag that has no entry in `has` rejects the card. With "stcrd" checked, the
    // network isn't compared, as the flag itself already demands a store card.
    return (
      chosen.every(({ value }) => has[value]) &&
      (chosen.some(({ value }) => value === 'stcrd') || matches(networks, network))
    );
  }
}
