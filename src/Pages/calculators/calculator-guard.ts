import {
  type CalculatorPageData,
  type CalculatorValues,
  type EnteredValues,
  enteredValues,
} from '../../../contract/calculators.ts';
import { API } from '../../shared/api/api';
import { Cookies } from '../../shared/core/cookies';
import { LocalStorage } from '../../shared/core/stored';
import { accepted } from '../../shared/data/data-module';
import { AppData } from '../../shared/http/app-data';
import { PageDataGuard } from '../../shared/page/page-data-guard';
import type { Address } from '../../shared/page/route-guard';
import { today } from '../../shared/util/dates';

export interface Calculator extends CalculatorPageData {
  /** The values that the member last entered, as the service stored them. */
  dbinputs?: EnteredValues;
}

const group = 'tools-calculators';

export const savedKey = (uri: string): `cal_inputs_${string}` =>
  `cal_inputs_${uri.trim().replace(/^\//, '').replace(/\/$/, '')}`;

const isMember = (): boolean => Boolean(Cookies.get('cy_sess_active'));

/** Visitors' values end with the tab: the next visitor on this device may be a different person. */
const inStore = <T>(use: () => T): T => (isMember() ? use() : LocalStorage.withSession(use));

/** The values stored on this device. They are dropped if the calculator's questions have changed since. */
export function savedInputs({ URI, LAST_UPDT }: CalculatorPageData): EnteredValues | null {
  const saved = inStore(() => LocalStorage.get(savedKey(URI))) as
    (EnteredValues & { page_last_updated?: string }) | undefined;
  return saved?.page_last_updated === LAST_UPDT ? saved : null;
}

export function saveInputs(record: Calculator, values: CalculatorValues): void {
  const { URI, LAST_UPDT, INPUTS, dbinputs } = record;
  const entered = enteredValues(INPUTS, values, today(), savedInputs(record) ?? dbinputs);
  inStore(() => LocalStorage.set(savedKey(URI), { ...entered, page_last_updated: LAST_UPDT }));
}

export class CalcGuard extends PageDataGuard<Calculator> {
  override async onEnter(address: Address): Promise<Calculator> {
    const record = (AppData.take(group) as Calculator | undefined) ?? (await super.onEnter(address));
    if (!isMember() || savedInputs(record)) return record;
    const data = { calculatorName: record.CALC_FILE };
    const answer = await API.fetchV2({ action: 'calculators/GetCalculatorValues', data, events: false })
      .then(accepted)
      .catch(() => null);
    return { ...record, dbinputs: answer?.values };
  }
}
