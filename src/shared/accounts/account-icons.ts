import bank from '@phosphor-icons/core/regular/bank.svg';
import car from '@phosphor-icons/core/regular/car.svg';
import growth from '@phosphor-icons/core/regular/chart-line-up.svg';
import card from '@phosphor-icons/core/regular/credit-card.svg';
import gavel from '@phosphor-icons/core/regular/gavel.svg';
import study from '@phosphor-icons/core/regular/graduation-cap.svg';
import loan from '@phosphor-icons/core/regular/hand-coins.svg';
import house from '@phosphor-icons/core/regular/house.svg';
import cash from '@phosphor-icons/core/regular/money.svg';
import other from '@phosphor-icons/core/regular/wallet.svg';
import type { TradelineRecord } from '../../../contract/report.ts';

/** The icons of accounts, by kind. */
export const accountIcons: Record<TradelineRecord['Key'], string> = {
  bank,
  cash,
  inv: growth,
  'credit-card': card,
  revolv: card,
  loc: loan,
  heloc: house,
  home: house,
  auto: car,
  student: study,
  install: loan,
  collections: gavel,
  unknown: other,
};
