/*
 * Describes the calculators as data: the inputs of each one with their starting values, the
 * results it lists, and the texts around them. Small builders make inputs and outputs, `seeds`
 * combines them for each calculator, and `calculatorPage` turns one entry into page data with
 * links to related calculators. No result is worked out here: outputs only carry the names of
 * values. `groups` sets the order of the lists and the icon of each calculator. Some builders
 * already run while the module loads, for `extra` and the shared outputs, so they must stay above
 * those constants.
 */
import type {
  CalculatorAmount,
  CalculatorGroup,
  CalculatorInput,
  CalculatorOutput,
  CalculatorPageData,
  EnteredValues,
} from '../../contract/calculators.ts';
import type { CalculatorName } from '../public/calculations.ts';
import { monthFromNow } from '../core/clock.ts';
import { newTerms } from './home-loan-terms.ts';
import { propertyTaxes } from './property-taxes.ts';

/**
 * One date for all pages, changed by hand. It doesn't move when a page is built, although a page
 * may hold values that depend on today.
 */
const updated = '2026-11-30';

/**
 * The base of the other two amount builders, which add a style and decimals. The limits come with
 * max before min: `dollars('price', 'Home price', 360_000, 10_000_000, 10_000)` has a range from
 * 10,000 to 10,000,000. Left out, they are 1,000,000 and 0.
 */
const dollars = (name: string, label: string, value: number, max = 1_000_000, min = 0): CalculatorAmount => ({
  name,
  label,
  value,
  min,
  max,
});
/**
 * Values are in percent and not fractions: 6.5 means 6.5%. The lower limit is 0 and can't be
 * passed. Three decimals are what a step of an eighth needs, as in 6.625.
 */
const percent = (name: string, label: string, value: number, max = 15): CalculatorAmount => ({
  ...dollars(name, label, value, max),
  style: 'percent',
  noOfDecimals: 3,
});
/**
 * For counts such as years or an age. The max has no default, and the min is 1 instead of 0, so
 * `number('years', 'Years left', 25, 40)` runs from 1 to 40.
 */
const number = (name: string, label: string, value: number, max: number, min = 1): CalculatorAmount => ({
  ...dollars(name, label, value, max, min),
  style: 'plain',
  noOfDecimals: 0,
});

/**
 * The tuple type demands exactly two amounts. They stay nested under `pair`, while `box` and
 * `slider` put the fields of their amount right next to `kind`.
 */
const pair = (...both: [CalculatorAmount, CalculatorAmount]): CalculatorInput => ({ kind: 'double', pair: both });
const box = (amount: CalculatorAmount): CalculatorInput => ({ kind: 'number', ...amount });
/**
 * The starting values used below all lie on a step: 60,000 with steps of 1,000, or 6.5 with steps
 * of 0.125, which is 52 steps. Keep that in mind when you change a value, a minimum or a step.
 */
const slider = (amount: CalculatorAmount, step: number): CalculatorInput => ({ kind: 'slider', step, ...amount });
/**
 * The name is fixed to 'rate', so a calculator can use this only once. Refinance needs two rates
 * and builds 'rate' and 'new_rate' with `percent` instead. A high starting value needs a higher
 * max: 21.5 for the credit card would lie above the default of 15, so that call passes 40.
 */
const rate = (value: number, label = 'Interest rate', max = 15): CalculatorInput =>
  slider(percent('rate', label, value, max), 0.125);
/**
 * Radio values are strings, so the numbers and the starting value are both converted: 30 becomes
 * '30'. The starting value has to be one of `numbers`, or no option matches it.
 */
const choice = (name: string, label: string, value: number, numbers: number[]): CalculatorInput => ({
  kind: 'radio',
  name,
  label,
  value: String(value),
  options: numbers.map((choice) => ({ value: String(choice), label: String(choice) })),
});
/**
 * Returns a marked copy and leaves the input as it was. `tip` is written even when it is left out,
 * as undefined, so a tip that the input already had would be lost.
 */
const advanced = (input: CalculatorInput, tip?: string): CalculatorInput => ({ ...input, advanced: true, tip });
/**
 * One object, made at load and used by both the mortgage and the personal loan, so it mustn't be
 * changed in place. The student loan has an input of the same name, but builds its own, because
 * there it isn't marked as advanced.
 */
const extra = advanced(box(dollars('extra', 'Extra payment each month', 0, 50_000)));

/**
 * The arguments after the title are names of values and not texts to show: `result('Your monthly
 * payment', 'monthly', 'ends')` refers to the values 'monthly' and 'ends'.
 */
const result = (title: string, headlineVariableName: string, subHeadlineVariableName?: string): CalculatorOutput => ({
  kind: 'O21',
  title,
  headlineVariableName,
  subHeadlineVariableName,
});
/**
 * The variable name is a plain string here, so the compiler doesn't notice a typo. It has to match
 * a name among the calculated values exactly.
 */
const value = (title: string, variableName: string): CalculatorOutput => ({ kind: 'O1', title, variableName });
/**
 * Splits a dollar amount into its parts, one row for each. The rows come as a single array,
 * whereas `lines` takes them as separate arguments.
 */
const parts = (headline: string, rows: [title: string, name: string][]): CalculatorOutput => ({
  kind: 'O8',
  headline,
  inputDataType: '$',
  rows: rows.map(([title, legendValueVariableName]) => ({ title, legendValueVariableName })),
});
/**
 * The horizontal axis is fixed: each chart made here takes it from 'years', so all series in
 * `rows` have to belong to those same years.
 */
const lines = (headline: string, ...rows: [title: string, name: string][]): CalculatorOutput => ({
  kind: 'O9',
  headline,
  xAxisLabel: 'Year',
  xAxisVariableName: 'years',
  inputDataType: '$',
  rows: rows.map(([title, lineVariableName]) => ({ title, lineVariableName })),
});
/**
 * Shared by the calculators that have a yearly table. Property tax uses the name 'plan' too, but
 * for a table of states under its own headline, so the name alone doesn't tell you that the rows
 * are years.
 */
const plan: CalculatorOutput = { kind: 'O7', headline: 'Year by year', tableContentVariableName: 'plan' };

/**
 * Spread into the outputs of the mortgage and of the car, personal and student loans, so each of
 * these needs the values 'amount', 'interest' and 'cost'. The credit card payoff lists only the
 * last two, and does so itself.
 */
const costs = [value('You borrow', 'amount'), value('Interest', 'interest'), value('You pay in total', 'cost')];
/**
 * For savings, the savings goal and retirement. This is a list of outputs; the inputs and the
 * refinance result that are named 'saved' have nothing to do with it.
 */
const saved = [value('You put in', 'paid'), value('Interest', 'interest')];
/**
 * Used by the same three calculators as `saved`. It draws two series on one chart, so they need
 * both 'balances' and 'paid_in'.
 */
const growing = lines('How it grows', ['Balance', 'balances'], ['Paid in', 'paid_in']);
/**
 * Here 'balances' is a debt, while in `growing` the same name stands for savings. No calculator
 * shows both charts, so the two meanings don't meet.
 */
const owed = lines('What you still owe', ['Balance', 'balances']);

/**
 * What is written by hand for one calculator. `calculatorPage` maps these fields to the names that
 * the page uses, and adds what all pages have in common: the date, the tips, the share module and
 * the footer.
 */
interface Seed {
  /**
   * The short name, without the word "Calculator". The page title adds that word, so 'Car Loan'
   * becomes 'Car Loan Calculator', while related links and group links show the short name as it
   * is.
   */
  title: string;
  header: string;
  description: string;
  /**
   * A `condition` refers to another input of the same calculator by name, and compares with that
   * input's type of value: `true` for the checkbox 'costs', the string '0' or '1' for the radio
   * input 'own_tax'. In home affordability the two conditions exclude each other, so either the
   * state or the member's own rate applies.
   */
  inputs: CalculatorInput[];
  /**
   * Some of the names here are also names of inputs, such as 'state_tax' in property tax or
   * 'housing' in debt-to-income. If you rename an input, look through the outputs as well.
   */
  outputs: CalculatorOutput[];
  /**
   * Links go one way: retirement points to the savings goal, which doesn't point back. To link two
   * calculators with each other, change both entries.
   */
  related: CalculatorName[];
  /**
   * Both halves are strings, so the compiler doesn't notice when a question and its answer are
   * swapped.
   */
  questions: [question: string, answer: string][];
}

/**
 * A function and not a constant, because the mortgage's date input depends on today. Its first
 * payment is next month, and its years run from last year to two years ahead: in 2030 they are
 * 2029, 2030, 2031 and 2032, so next month's year is on the list even in December. A constant
 * would keep the dates of the day on which the module was loaded. The Record type demands an entry
 * for each calculator name.
 */
const seeds = (): Record<CalculatorName, Seed> => ({
  mortgage: {
    title: 'Mortgage',
    header: 'What will your mortgage cost each month?',
    description: 'With taxes and insurance, so that no part of the payment comes as a surprise.',
    inputs: [
      pair(
        dollars('price', 'Home price', 360_000, 10_000_000, 10_000),
        dollars('down', 'Down payment', 72_000, 10_000_000),
      ),
      rate(6.5),
      choice('term', 'Term in years', 30, [30, 20, 15, 10]),
      {
        kind: 'check',
        label: 'Costs of the home',
        items: [{ name: 'costs', label: 'Add taxes and insurance', checked: true }],
      },
      {
        ...pair(dollars('tax', 'Property tax a year', 4_200), dollars('insurance', 'Insurance a year', 1_800)),
        condition: { name: 'costs', is: true },
      },
      advanced(
        box(dollars('dues', 'Association dues each month', 0, 10_000)),
        'Many condominiums and some neighborhoods have them.',
      ),
      extra,
      {
        kind: 'date',
        name: 'start',
        label: 'First payment',
        value: monthFromNow(1).slice(0, 7),
        years: Array.from({ length: 4 }, (_, i) => Number(monthFromNow(0).slice(0, 4)) - 1 + i),
        advanced: true,
      },
    ],
    outputs: [
      result('Your monthly payment', 'monthly', 'ends'),
      parts('What you pay each month', [
        ['Principal and interest', 'loan'],
        ['Property tax', 'tax'],
        ['Insurance', 'insurance'],
        ['Association dues', 'dues'],
      ]),
      ...costs,
      owed,
      plan,
    ],
    related: ['home-affordability', 'refinance'],
    questions: [
      [
        'How large should the down payment be?',
        'With 20% or more of the price, lenders ask for no mortgage insurance. With less you can buy sooner, but each month costs more.',
      ],
      [
        'Is a shorter term better?',
        'The payment is higher, and the total interest much lower. Choose the shortest term whose payment leaves you room for savings.',
      ],
    ],
  },
  refinance: {
    title: 'Refinance',
    header: 'Is it worth it to refinance?',
    description: 'Compare the loan that you have with a new one, costs included.',
    inputs: [
      pair(dollars('balance', 'You still owe', 250_000, 10_000_000, 1_000), number('years', 'Years left', 25, 40)),
      pair(percent('rate', 'Rate now', 7.25), percent('new_rate', 'New rate', 6)),
      choice('new_term', 'New term in years', 25, newTerms),
      box(dollars('costs', 'Closing costs', 5_000, 100_000)),
    ],
    outputs: [
      result('You save each month', 'saved', 'after'),
      {
        kind: 'O4',
        headline: 'Side by side',
        rows: [
          [
            { title: 'Payment now', resultVariableName: 'payment_now', winnerToggleVariableName: 'lower_now' },
            { title: 'New payment', resultVariableName: 'payment_then', winnerToggleVariableName: 'lower_then' },
          ],
          [
            { title: 'Interest still to pay', resultVariableName: 'total_now', winnerToggleVariableName: 'less_now' },
            {
              title: 'New interest and costs',
              resultVariableName: 'total_then',
              winnerToggleVariableName: 'less_then',
            },
          ],
        ],
      },
    ],
    related: ['mortgage', 'home-affordability'],
    questions: [
      [
        'What are closing costs?',
        'What the lender, the appraiser and the title company charge. They are often 2% to 5% of the loan.',
      ],
      [
        'When is it not worth it?',
        'When you may move before you have recovered the costs, or when a longer term makes you pay more interest in total.',
      ],
    ],
  },
  'property-tax': {
    title: 'Property Tax',
    header: 'What will a home cost you in taxes?',
    description: 'The same house is taxed seven times as much in one state as in another.',
    inputs: [
      box(dollars('price', 'Price of the home', 350_000, 100_000_000, 1_000)),
      { kind: 'suggest', name: 'state_tax', label: 'State', value: 'New York', options: Object.keys(propertyTaxes) },
    ],
    outputs: [
      result('Property tax a year', 'yearly', 'monthly'),
      {
        kind: 'O12',
        headline: 'The same home elsewhere',
        inputDataType: '$',
        rows: [
          { title: 'Where you look', variableName: 'here' },
          { title: 'United States', variableName: 'average' },
          { title: 'Lowest state', variableName: 'lowest' },
          { title: 'Highest state', variableName: 'highest' },
        ],
      },
      {
        kind: 'O17',
        headline: 'Where taxes are high',
        subHeadline: 'The stronger the color, the more of a home’s price the state takes each year.',
        mapDataArrayVariableName: 'states',
        chosenVariableName: 'state_tax',
        inputDataType: '%',
        noOfDecimals: 1,
      },
      { kind: 'O7', headline: 'All states', tableContentVariableName: 'plan' },
    ],
    related: ['home-affordability', 'mortgage'],
    questions: [
      [
        'What is it a percentage of?',
        'Of the value that the county gives your home. That can be below the price you pay, and is set again every few years.',
      ],
      ['How is it paid?', 'Most lenders collect a twelfth with each mortgage payment, and pay the county for you.'],
    ],
  },
  'home-affordability': {
    title: 'Home Affordability',
    header: 'How much home can you afford?',
    description: 'What lenders look at: your income, your debts, and what you bring along.',
    inputs: [
      pair(
        dollars('income', 'Income a year', 96_000, 10_000_000, 1_000),
        dollars('debts', 'Debts a month', 450, 100_000),
      ),
      slider(dollars('down', 'Down payment', 60_000, 500_000), 1_000),
      rate(6.5),
      choice('term', 'Term in years', 30, [30, 20, 15]),
      {
        kind: 'radio',
        name: 'own_tax',
        label: 'Property tax',
        value: '0',
        options: [
          { value: '0', label: 'By state' },
          { value: '1', label: 'I know the rate' },
        ],
        advanced: true,
      },
      {
        kind: 'suggest',
        name: 'state_tax',
        label: 'State',
        value: 'United States',
        options: Object.keys(propertyTaxes),
        advanced: true,
        condition: { name: 'own_tax', is: '0' },
      },
      {
        ...advanced(
          box(percent('tax', 'Property tax, of the price', 1.1, 5)),
          'It depends on the county. Most lie between 0.5% and 2%.',
        ),
        condition: { name: 'own_tax', is: '1' },
      },
      advanced(box(dollars('insurance', 'Insurance a year', 1_800, 50_000))),
    ],
    outputs: [
      result('You can afford a home of', 'price', 'monthly'),
      parts('What you would pay each month', [
        ['Principal and interest', 'loan'],
        ['Property tax', 'tax'],
        ['Insurance', 'insurance'],
      ]),
      value('You would borrow', 'amount'),
    ],
    related: ['mortgage', 'debt-to-income'],
    questions: [
      ['Which income counts?', 'What you earn before taxes. With two buyers, both incomes and both their debts count.'],
      [
        'Should I go to the limit?',
        'It is what a lender may allow, not what is comfortable. Repairs, moving and furniture are extra.',
      ],
    ],
  },
  'car-loan': {
    title: 'Car Loan',
    header: 'What will your car cost each month?',
    description: 'From the price to the payment, including your trade-in and the sales tax.',
    inputs: [
      pair(dollars('price', 'Car price', 32_000, 1_000_000, 500), dollars('down', 'Down payment', 4_000)),
      rate(7, 'Interest rate', 25),
      choice('months', 'Term in months', 60, [36, 48, 60, 72]),
      box(dollars('trade', 'Value of your old car', 0)),
      advanced(
        box(percent('sales_tax', 'Sales tax', 6, 15)),
        'Here it is counted after your trade-in. Some states tax the whole price.',
      ),
    ],
    outputs: [result('Your monthly payment', 'monthly', 'ends'), value('Sales tax', 'tax'), ...costs, owed, plan],
    related: ['personal-loan', 'debt-to-income'],
    questions: [
      [
        'Which term is best?',
        'The shortest one that you can comfortably afford. Cars lose value fast, and with a long term you can owe more than yours is worth.',
      ],
      [
        'Where do I get a good rate?',
        'Ask your bank or credit union before you go to the dealer. Then you know what to compare with.',
      ],
    ],
  },
  'personal-loan': {
    title: 'Personal Loan',
    header: 'What will your loan cost?',
    description: 'The payment, the interest, and what is left after the fee.',
    inputs: [
      slider(dollars('amount', 'Amount', 10_000, 100_000, 500), 500),
      rate(12, 'Interest rate', 36),
      choice('years', 'Term in years', 3, [2, 3, 5, 7]),
      advanced(box(percent('fee', 'Origination fee', 0, 12)), 'Some lenders deduct it from what they pay out.'),
      extra,
    ],
    outputs: [
      result('Your monthly payment', 'monthly', 'ends'),
      value('Paid out to you', 'received'),
      ...costs,
      owed,
      plan,
    ],
    related: ['credit-card-payoff', 'debt-to-income'],
    questions: [
      [
        'Can it replace my card debt?',
        'Often, yes. When its rate is lower than that of your cards, you pay less interest and know when it ends.',
      ],
      [
        'Does asking for a rate hurt my score?',
        'Most lenders show you a rate after a soft check, which changes nothing. Only the application itself counts.',
      ],
    ],
  },
  'student-loan': {
    title: 'Student Loan',
    header: 'When will your student loan be paid off?',
    description: 'See what the standard plan costs, and what a little more each month does.',
    inputs: [
      slider(dollars('amount', 'You owe', 28_000, 250_000, 500), 500),
      rate(5.5),
      choice('years', 'Term in years', 10, [10, 15, 20, 25]),
      box(dollars('extra', 'Extra payment each month', 0, 50_000)),
    ],
    outputs: [result('Your monthly payment', 'monthly', 'ends'), ...costs, owed, plan],
    related: ['personal-loan', 'savings'],
    questions: [
      [
        'May I pay more than I have to?',
        'Yes, without a fee. Tell your servicer that the extra amount is for the principal, and not for the next payment.',
      ],
      [
        'What if I can’t pay?',
        'Call your servicer before the payment is due. Federal loans have plans that follow your income.',
      ],
    ],
  },
  'credit-card-payoff': {
    title: 'Credit Card Payoff',
    header: 'When will your card be paid off?',
    description: 'And how much sooner with a little more each month.',
    inputs: [
      pair(dollars('balance', 'You owe', 4_800, 1_000_000, 1), dollars('payment', 'Monthly payment', 200, 100_000, 1)),
      rate(21.5, 'Interest rate', 40),
    ],
    outputs: [
      result('Paid off in', 'months', 'ends'),
      value('Interest', 'interest'),
      value('You pay in total', 'cost'),
      {
        kind: 'O12',
        headline: 'Interest, by what you pay',
        tooltipContent: 'Interest is charged on what you still owe: each dollar that you pay sooner costs you less.',
        inputDataType: '$',
        rows: [
          { title: 'As now', variableName: 'interest_0' },
          { title: '$50 more a month', variableName: 'interest_50' },
          { title: '$100 more a month', variableName: 'interest_100' },
        ],
      },
      owed,
      plan,
    ],
    related: ['personal-loan', 'debt-to-income'],
    questions: [
      [
        'Which card comes first?',
        'The one with the highest rate. Pay the minimum on all others, and everything that is left on this one.',
      ],
      ['Should I keep using the card?', 'This assumes no new purchases. Each one makes it take longer.'],
    ],
  },
  'debt-to-income': {
    title: 'Debt-to-Income',
    header: 'How much of your income goes to debts?',
    description: 'Lenders look at this share before they look at much else.',
    inputs: [
      pair(
        dollars('income', 'Income a month', 6_500, 1_000_000, 1),
        dollars('housing', 'Rent or mortgage', 1_700, 100_000),
      ),
      pair(dollars('loans', 'Car and student loans', 380, 100_000), dollars('cards', 'Card minimums', 95, 100_000)),
    ],
    outputs: [
      result('Your debt-to-income ratio', 'ratio', 'debts'),
      {
        kind: 'O12',
        headline: 'Where it goes',
        tooltipContent: 'Only payments that you have to make. Groceries and utilities don’t count.',
        inputDataType: '$',
        rows: [
          { title: 'Rent or mortgage', variableName: 'housing' },
          { title: 'Car and student loans', variableName: 'loans' },
          { title: 'Card minimums', variableName: 'cards' },
        ],
      },
    ],
    related: ['credit-card-payoff', 'home-affordability'],
    questions: [
      [
        'What counts as debt?',
        'Payments that you have to make: housing, loans, the minimums of your cards, and support. Groceries and utilities don’t count.',
      ],
      ['Is it part of my credit score?', 'No. Your report doesn’t know your income. Lenders ask you for it.'],
    ],
  },
  savings: {
    title: 'Savings',
    header: 'What will your savings grow to?',
    description: 'See what time and interest make of what you put aside.',
    inputs: [
      pair(dollars('start', 'You have', 5_000, 100_000_000), dollars('monthly', 'Monthly savings', 250, 1_000_000)),
      rate(4, 'Interest rate', 15),
      slider(number('years', 'Years', 10, 50), 1),
    ],
    outputs: [result('You will have', 'balance', 'after'), ...saved, growing, plan],
    related: ['savings-goal', 'retirement'],
    questions: [
      [
        'How is interest counted?',
        'Each month, on everything that is there. What you add counts from the end of the month.',
      ],
      [
        'Is the rate certain?',
        'Banks can change the rates of savings accounts at any time. Certificates keep theirs until they mature.',
      ],
    ],
  },
  'savings-goal': {
    title: 'Savings Goal',
    header: 'How much do you need to save each month?',
    description: 'For a trip, a car or a down payment: begin with the day, and work back.',
    inputs: [
      pair(dollars('goal', 'Your goal', 20_000, 100_000_000, 1), dollars('saved', 'You have', 2_500, 100_000_000)),
      slider(number('years', 'Years until then', 3, 40), 1),
      rate(4, 'Interest rate', 15),
    ],
    outputs: [result('Save', 'monthly', 'after'), ...saved, growing, plan],
    related: ['savings', 'emergency-fund'],
    questions: [
      [
        'What if that is too much?',
        'Give it another year. Small amounts that you keep up get you further than large ones that you give up.',
      ],
      [
        'Where should the money be?',
        'For a few years, in a savings account that pays interest. Stocks can be down on the very day you need the money.',
      ],
    ],
  },
  'emergency-fund': {
    title: 'Emergency Fund',
    header: 'How much should you have for a rainy day?',
    description: 'Enough to live on for a few months, whatever happens.',
    inputs: [
      pair(
        dollars('expenses', 'Monthly spending', 3_600, 1_000_000, 1),
        dollars('saved', 'You have', 6_000, 100_000_000),
      ),
      choice('months', 'Months that it should last', 6, [3, 6, 9, 12]),
      box(dollars('monthly', 'You can add each month', 300, 1_000_000)),
    ],
    outputs: [
      result('Your emergency fund', 'goal', 'missing'),
      { kind: 'O14', headline: 'How far you are', variableName: 'share' },
    ],
    related: ['savings-goal', 'savings'],
    questions: [
      [
        'How many months do I need?',
        'Three when two people earn well and safely, six for most of us, and more when your income goes up and down.',
      ],
      [
        'What do I count as spending?',
        'What you can’t stop: housing, food, insurance, transportation and the payments on your debts.',
      ],
    ],
  },
  retirement: {
    title: 'Retirement',
    header: 'Will you have enough to retire?',
    description: 'What you save today, as what you can spend then.',
    inputs: [
      pair(number('age', 'Your age', 35, 100, 16), number('retire', 'You retire at', 67, 100, 17)),
      pair(dollars('saved', 'You have', 45_000, 100_000_000), dollars('monthly', 'Monthly savings', 600, 1_000_000)),
      slider(percent('rate', 'Return until then', 6, 12), 0.25),
      advanced(
        box(percent('later_rate', 'Return afterwards', 4, 12)),
        'Most people choose safer investments when they retire.',
      ),
      advanced(box(percent('inflation', 'Inflation', 2.5, 10))),
      advanced(box(number('until', 'The money should last until', 95, 120, 18))),
    ],
    outputs: [
      result('Your savings when you retire', 'balance', 'after'),
      value('You can spend a month', 'income'),
      ...saved,
      growing,
      plan,
    ],
    related: ['savings', 'savings-goal'],
    questions: [
      [
        'What return can I expect?',
        'Nobody knows. Mixed funds of stocks and bonds have returned 5% to 7% a year over long periods, with years far above and below.',
      ],
      ['Does my employer’s match count?', 'Yes. Add it to what you save a month: it is part of your pay.'],
    ],
  },
});

/**
 * 'car-loan' becomes '/car-loan-calculator'. The page's own URI, the related links and the group
 * links all go through here, so they can't drift apart.
 */
const address = (name: string): string => `/${name}-calculator`;

/**
 * Expects the bare name: 'car-loan' passes, 'car-loan-calculator' doesn't. `Object.hasOwn` ignores
 * inherited properties, so 'constructor' gives false, where the `in` operator would give true.
 * Because it narrows the type, a name that comes in as a string can go to `calculatorPage` after
 * this check.
 */
export const isCalculator = (name: string): name is CalculatorName => Object.hasOwn(seeds(), name);

/** Created for each request, because some values depend on today's date. */
export function calculatorPage(name: CalculatorName): CalculatorPageData {
  // Kept for the whole call, because the titles of the related calculators are needed as well as
  // the page's own entry.
  const all = seeds();
  // A name without an entry throws here, since undefined can't be destructured.
  const { title, header, description, inputs, outputs, related, questions } = all[name];
  // For the car loan, the first row gets the link '/personal-loan-calculator', the icon 'personal'
  // and the name 'Personal Loan'.
  const rows = related.map((calculator) => ({
    calcLink: address(calculator),
    calcIcon: groupOf(calculator),
    calcName: all[calculator].title,
  }));
  // The inputs and outputs are passed on without copying, and some of them, such as `plan` and
  // `extra`, are shared constants: changing a page in place would change other pages too. The tips
  // use the names 'tip_headline' and 'tip_text' whichever calculator it is, so these values are
  // expected from all of them.
  return {
    URI: address(name),
    LAST_UPDT: updated,
    CALC_FILE: name,
    TITLE: `${title} Calculator`,
    DESCRIPTION_HEADER: header,
    DESCRIPTION: description,
    INPUTS: inputs,
    OUTPUTS: outputs,
    MODULES: [
      {
        type: 'tips',
        data: [{ kind: 'O18', headlineVariableName: 'tip_headline', textVariableName: 'tip_text', expanded: true }],
      },
      { type: 'related', data: [{ kind: 'O22', rows }] },
      { type: 'share', data: [] },
    ],
    QUESTIONS: questions.map(([question, answer]) => ({ question, answer })),
    FOOTER: {
      title: 'Good to know',
      content:
        '<p>All results are estimates from what you enter. They aren’t an offer or advice: what you actually get depends on your lender or bank.</p>',
    },
  };
}

/**
 * Each calculator stands in exactly one group. A new one has to be added here by hand: unlike the
 * Record in `seeds`, this list compiles without it. It would still have a page, but with the icon
 * 'other' wherever it is linked as related, and it would be missing from `calculatorGroups` and
 * `allCalculators`. `img` needn't follow the name: the group 'Personal Loan' has 'personal'.
 */
const groups: { name: string; img: string; calculators: CalculatorName[] }[] = [
  { name: 'Mortgage', img: 'mortgage', calculators: ['mortgage', 'refinance', 'home-affordability'] },
  { name: 'Credit', img: 'credit', calculators: ['credit-card-payoff', 'debt-to-income'] },
  { name: 'Savings', img: 'savings', calculators: ['savings', 'savings-goal', 'emergency-fund'] },
  { name: 'Retirement', img: 'retirement', calculators: ['retirement'] },
  { name: 'Tax', img: 'tax', calculators: ['property-tax'] },
  { name: 'Car', img: 'car', calculators: ['car-loan'] },
  { name: 'Personal Loan', img: 'personal', calculators: ['personal-loan'] },
  { name: 'Student Loan', img: 'student', calculators: ['student-loan'] },
];
/**
 * Gives the group's `img` and not its name: 'debt-to-income' returns 'credit'. The first group
 * that lists the calculator wins. This and `groups` are constants, so `calculatorPage` can't be
 * called while the module is still loading above this point.
 */
const groupOf = (name: CalculatorName): string =>
  groups.find(({ calculators }) => calculators.includes(name))?.img ?? 'other';

/**
 * Groups and links keep the order of `groups`. The objects and lists are new on each call, so
 * changing the result leaves `groups` as it is.
 */
export const calculatorGroups = (): CalculatorGroup[] =>
  groups.map(({ name, img, calculators }) => ({
    name,
    img,
    links: calculators.map((calculator) => ({ href: address(calculator), label: seeds()[calculator].title })),
  }));

/**
 * One flat list in the order of `groups`: the three about homes first, then the two about credit,
 * and so on. `map` also hands the index and the array to `calculatorPage`, which takes only the
 * name. If you give that function a second parameter, it would receive the index here.
 */
export const allCalculators = (): CalculatorPageData[] =>
  groups.flatMap(({ calculators }) => calculators.map(calculatorPage));

/**
 * The keys are plain strings, and a calculator that hasn't been used has none, so a lookup can
 * come back with nothing.
 */
export interface CalculatorSeed {
  /** What the member entered last, by calculator. */
  calculators: Record<string, EnteredValues>;
}

/**
 * A new object on each call, so that what one member enters doesn't turn up with another.
 */
export const seedCalculators = (): CalculatorSeed => ({ calculators: {} });
