/*
 * Holds the seeded articles as data, in two lists, together with the helpers that build the pieces
 * too repetitive to write by hand. Everything is evaluated from top to bottom when the module
 * loads, and the article lists take in finished values: the table of record ages is rendered into
 * a string, and the expert entries are passed in as objects. So the helpers and their data have to
 * stay above the lists. Articles refer to each other only through links inside their markup, which
 * the compiler doesn't check. The directory experts are built with the `expert` helper from here,
 * so a change to it reaches them too.
 */
import type { ExpertEntry } from '../../contract/experts.ts';
import type { SeedArticle } from './education-article.ts';

/** How many years the bureaus show each kind of record. */
const shown: [what: string, years: number, from: string][] = [
  ['Late payment', 7, 'the day that it was due'],
  ['Collection account', 7, 'the first late payment'],
  ['Chapter 13 bankruptcy', 7, 'the filing'],
  ['Chapter 7 bankruptcy', 10, 'the filing'],
  ['Hard inquiry', 2, 'the application'],
];

/**
 * Puts each value into its own cell and joins without a separator, so no commas end up between the
 * cells. The cells follow the order of the array: a record of "Hard inquiry", 2 and "the
 * application" becomes a row of three cells, which has to match the header What, Years, Counted
 * from in the article on how long things stay. Numbers become text as they are. Values go in
 * unescaped, so they have to be valid markup already. It takes one parameter, which lets
 * `shown.map(row)` pass it directly: the index that `map` adds is ignored.
 */
const row = (cells: (string | number)[]): string => `<tr>${cells.map((cell) => `<td>${cell}</td>`).join('')}</tr>`;

/**
 * The parameters are in capitals because shorthand turns their names into the property names of
 * the entry: renaming one renames the property. The tag is derived from the name, in lower case
 * and with each run of characters other than unaccented letters, digits and underscores turned
 * into one hyphen, so "Jane Doe" gives "jane-doe". The same person therefore gets the same tag in
 * each entry, and it can't tell two entries of one person apart. The answer is put into a
 * paragraph unescaped, so pass a single paragraph without its own tags. Each call makes an entry
 * with exactly one question.
 */
export const expert = (AUTHOR: string, TITLE: string, QUESTION: string, ANSWER: string): ExpertEntry => ({
  AUTHOR,
  TITLE,
  HASHTAG: AUTHOR.toLowerCase().replace(/\W+/g, '-'),
  ANSWERS: [{ QUESTION, ANSWER: `<p>${ANSWER}</p>` }],
});

/**
 * Asked of two experts who disagree on purpose of comparison: one goes by the highest rate, the
 * other by the smallest balance. Sharing the constant keeps the question identical in both
 * entries, so a new wording reaches both. The two answers correspond to the avalanche and the
 * snowball in the article that shows them.
 */
const order = 'Which debt should I pay first?';
/**
 * Also put to two experts, whose answers complement each other: one looks for spending to drop,
 * the other for relief from the lender. Both are written for somebody with no money to spare, so a
 * reworded question has to keep that condition or the answers no longer fit.
 */
const begin = 'How do I begin when there is nothing left at the end of the month?';

/**
 * Goes as a whole into the article on paying off debt, which has an element with the id
 * "experts-gallery" in its second part. That article's title promises seven experts, and there are
 * seven entries here, each by a different person: adding or removing one means changing the title
 * as well. There are only five different questions, because two of them are asked twice. The
 * figures in the answers carry the argument: $1,000 kept at 4% earns $40 in a year, while the same
 * $1,000 owed at 20% costs $200, so leaving both as they are loses $160.
 */
const experts: ExpertEntry[] = [
  expert(
    'Odette Varga',
    'Teaches household finance',
    order,
    'The one with the highest rate. Every dollar that you send there saves more than it would anywhere else.',
  ),
  expert(
    'Marcus Thornbury',
    'Credit counselor',
    order,
    'If you have given up before, take the smallest balance. One debt that is gone keeps you going, and that is worth a few dollars of interest.',
  ),
  expert(
    'Priya Nandakumar',
    'Financial coach',
    begin,
    'Write down each payment for one month, without changing anything. Most people find one or two that they don’t want anymore.',
  ),
  expert(
    'Leland Oakes',
    'Former bank examiner',
    'Should I take money from my savings to pay a card?',
    'Keep enough for one month first. Beyond that, savings that earn 4% while a card costs 20% lose money each day.',
  ),
  expert(
    'Inés Calderwood',
    'Researches consumer credit',
    'Does a transfer to another card help?',
    'Only if you can pay it off before the low rate ends, and the fee is less than the interest that you save. Divide the balance by the months, and see whether you can pay that.',
  ),
  expert(
    'Tobias Renn',
    'Credit counselor',
    begin,
    'Call the lender before you miss a payment. Many have a hardship plan, and they rarely offer it on their own.',
  ),
  expert(
    'Wilhelmina Park',
    'Teaches accounting',
    'Is it worth paying more than the minimum if it is only ten dollars?',
    'Yes. The minimum mostly pays interest. Nearly everything you add to it goes to the debt itself.',
  ),
];

/**
 * The entries aren't sorted by `day`, so code that wants the newest first has to sort them. A slug
 * may contain slashes and end in a number, and links spell it out in full after "/edu/": changing
 * one means searching the markup of both lists for it. Some links lead to articles in `answers`,
 * such as the one on asking for a higher limit. In the chart of score shares, the pairs are
 * inferred as arrays of string or number, which is why `String` and `Number` are needed to satisfy
 * the types. The pair with 35 gets the value 35 and the label text "35%", and the five shares add
 * up to 100.
 */
export const guides: SeedArticle[] = [
  {
    slug: 'how-credit-scores-work',
    kind: 'guides',
    title: 'How Credit Scores Work',
    sub_title: 'Five things go into it, and two of them decide most of it.',
    author: 'Edith Marlowe',
    day: '2026-12-18',
    parts: [
      [
        'What it says',
        '<p>A score is a guess, made from your credit report: how likely you are to fall 90 days behind within two years. Most go from 300 to 850. Your income, your savings and where you live have no part in it.</p>',
      ],
      [
        'What counts how much',
        '<p>There are many models. In the one that most lenders use, these are the shares:</p><div data-h-chart-id="factors"></div>',
      ],
      [
        'What to do first',
        '<p>Never miss a due date: have at least the minimum paid automatically. Then <a href="/edu/credit-utilization">use less of your limits</a>. The rest comes with time.</p>',
      ],
    ],
    charts: [
      {
        chartId: 'factors',
        title: 'Share of the score',
        chartData: [
          ['Paying on time', 35],
          ['How much you owe', 30],
          ['How long you have had credit', 15],
          ['New credit', 10],
          ['Kinds of credit', 10],
        ].map(([label, value]) => ({ label: String(label), value: Number(value), rawValue: `${value}%` })),
      },
    ],
  },
  {
    slug: 'dispute-an-error',
    kind: 'guides',
    title: 'How to Dispute an Error on Your Report',
    sub_title: 'It is free, and the bureau has to answer.',
    author: 'Edith Marlowe',
    checker: 'Odette Varga',
    day: '2026-12-01',
    parts: [
      [
        'Find it',
        '<p>Get your report from all three bureaus: an error on one isn’t always on the others. Look for accounts that you don’t know, payments shown as late that weren’t, and debts that show twice.</p>',
      ],
      [
        'Write to the bureau',
        '<p>Say which entry is wrong, why, and what it should say. Add copies of what proves it, never the originals. You can do that online or by mail. With a letter, ask for a receipt.</p>',
      ],
      [
        'Wait for the answer',
        '<p>The bureau usually has 30 days. If the lender can’t confirm the entry, it has to go. If you don’t agree with the result, you can have a short statement added to your report, and complain to the Consumer Financial Protection Bureau.</p>',
      ],
    ],
  },
  {
    slug: 'car-insurance-price',
    kind: 'guides',
    title: 'What Decides the Price of Your Car Insurance',
    sub_title: 'Some of it you can change before the next renewal.',
    author: 'Edith Marlowe',
    checker: 'Odette Varga',
    day: '2026-12-03',
    parts: [
      [
        'What insurers look at',
        '<p>Where the car sleeps, how far it drives, what it would cost to repair, and what you have had to claim before. In most states your credit history counts too.</p>',
      ],
      [
        'What you can do',
        '<p>Compare: for the same driver one insurer often asks twice as much as another. A higher deductible lowers the price as well, as long as you could pay it tomorrow.</p><div data-ci-widget></div>',
      ],
    ],
  },
  {
    slug: 'choose-a-bank',
    kind: 'guides',
    title: 'How to Choose a Bank',
    sub_title: 'Four questions, in this order.',
    author: 'Samuel Okonjo',
    day: '2026-11-10',
    parts: [
      [
        'What does it cost?',
        '<p>Look at the monthly fee, and at what you must do to avoid it. Then look at the fees for overdrafts and for other banks’ ATMs. An account that is free only with $1,500 in it isn’t free for everybody.</p>',
      ],
      [
        'Is it insured?',
        '<p>By the FDIC, or for credit unions by the NCUA. Apps that aren’t banks keep your money at one: ask which.</p>',
      ],
      [
        'Do you need a branch?',
        '<p>For cash and for paperwork, yes. Otherwise, banks without branches usually pay more on savings. Nobody says that it has to be one bank for both. See <a href="/banks">banks and credit unions</a> near you.</p>',
      ],
    ],
  },
  {
    slug: 'credit-utilization-guide/25601',
    kind: 'guides',
    title: 'What your utilization ratio is',
    sub_title: 'What you owe on your cards, as a share of their limits.',
    author: 'Edith Marlowe',
    day: '2026-08-11',
    parts: [
      [
        'An example',
        '<p>You owe $600 on a card with a limit of $2,000: its ratio is 30%. With a limit of $3,000, the same balance is 20%. So a higher limit helps, as long as you leave it unused.</p>',
      ],
      [
        'Why it matters',
        '<p>After late payments, nothing weighs more in your score. And it has no memory: last month’s ratio is forgotten once a lower one is reported. See <a href="/edu/how-to-improve-credit-utilization/17190">how to lower it</a>.</p>',
      ],
    ],
  },
  {
    slug: 'how-to-improve-credit-utilization/17190',
    kind: 'guides',
    title: 'How to lower your credit utilization',
    sub_title: 'Some of it works within days, and none of it costs anything.',
    author: 'Edith Marlowe',
    day: '2026-08-10',
    parts: [
      [
        'Pay twice a month',
        '<p>Cards report the balance on your statement. What you pay before that day never shows up, even if you use the card a lot.</p>',
      ],
      ['Spread what you buy', '<p>Scores look at each card too. Two cards at 20% are better than one at 40%.</p>'],
      [
        'Ask for a higher limit',
        '<p>Many issuers decide within a minute. Here is <a href="/edu/how-to-increase-credit-limit/25857">how to ask</a>.</p>',
      ],
    ],
  },
  {
    slug: 'cc/how-to-get-a-credit-card/19573',
    kind: 'guides',
    title: 'How to get the right credit card',
    sub_title: 'Know your score first, and apply once.',
    author: 'Edith Marlowe',
    day: '2026-07-21',
    parts: [
      [
        'Before you apply',
        '<p>Look at your score, and then only at cards that take it. Each application costs a few points for a while, so a refusal costs them for nothing.</p>',
      ],
      [
        'Without a score',
        '<p>Begin with a <a href="/credit-cards/secured">secured card</a>. Used a little and paid in full, it gives you a score within half a year.</p>',
      ],
    ],
  },
  {
    slug: 'cc/how-many-credit-cards-should-i-have/25900',
    kind: 'guides',
    title: 'How many credit cards should I have?',
    sub_title: 'Two do for most people.',
    author: 'Edith Marlowe',
    day: '2026-07-14',
    parts: [
      [
        'One to use, one in the drawer',
        '<p>The first earns on everything. The second is there when the first one is lost, and its limit lowers your <a href="/edu/credit-utilization-guide/25601">utilization</a>.</p>',
      ],
      [
        'More than two',
        '<p>They pay off if you enjoy keeping track of them. A due date that you forget eats up a year of rewards.</p>',
      ],
    ],
  },
  {
    slug: 'cc/credit-card-mistakes/25859',
    kind: 'guides',
    title: 'Credit card mistakes to avoid',
    sub_title: 'The most expensive ones are easy to miss.',
    author: 'Edith Marlowe',
    day: '2026-07-07',
    parts: [
      [
        'Paying only the minimum',
        '<p>A balance of $2,000 then stays for more than ten years. Try your own numbers in the <a href="/credit-card-payoff-calculator">payoff calculator</a>.</p>',
      ],
      [
        'Taking out cash',
        '<p>It costs a fee and interest from the first day, without the weeks that purchases have.</p>',
      ],
      ['Closing your oldest card', '<p>Its age and its limit go with it. If it costs nothing, keep it.</p>'],
    ],
  },
  {
    slug: 'credit-utilization',
    kind: 'guides',
    title: 'Credit utilization: the quickest way to a better score',
    sub_title: 'It is the share of your limits that you use, and it can change within a month.',
    author: 'Edith Marlowe',
    day: '2026-12-14',
    parts: [
      [
        'How it is worked out',
        '<p>Add up what your cards show as balance, and divide it by their limits together. With $900 on limits of $3,000 your utilization is 30%. Scores look at each card as well as at all of them.</p>',
      ],
      [
        'What is a good share',
        '<p>Below 30% is a common rule, and lower is better: people with the highest scores usually stay below 10%. You don’t need to pay interest for that. What counts is the balance on your statement, even if you pay it in full.</p>',
      ],
      [
        'Three ways to lower it',
        '<ul><li>Pay before the statement closes, not only by the due date.</li><li>Ask for a higher limit, and leave it unused.</li><li>Keep old cards without a fee open: their limits count.</li></ul><p>Your <a href="/credit-report">credit report</a> shows balances and limits of all your cards.</p>',
      ],
    ],
  },
  {
    slug: 'freeze-or-fraud-alert',
    kind: 'guides',
    title: 'Credit freeze or fraud alert: which one do you need?',
    sub_title: 'Both are free. One closes the door, the other asks who is there.',
    author: 'Edith Marlowe',
    checker: 'Odette Varga',
    day: '2026-12-03',
    parts: [
      [
        'A freeze',
        '<p>Nobody can open credit in your name while your report is frozen, because lenders don’t get to see it. You have to ask each of the three bureaus. It stays until you lift it, and it doesn’t change your score.</p><p>Lift it before you apply for something yourself. Asked online or by phone, a bureau has to do that within an hour.</p>',
      ],
      [
        'A fraud alert',
        '<p>Lenders still see your report, but have to make sure that it is you who applies. You ask one bureau, and it tells the other two. An alert lasts a year, and an extended one, for victims of identity theft, seven.</p>',
      ],
      [
        'Which one',
        '<p>If you don’t plan to borrow soon, freeze. If you are in the middle of applying for a home or a car, an alert stands less in your way.</p>',
      ],
    ],
  },
  {
    slug: 'credit-lock-or-credit-freeze',
    kind: 'guides',
    title: 'Credit lock and credit freeze: what is the difference?',
    sub_title: 'Both close your report to new lenders. One is a service, the other is your right.',
    author: 'Edith Marlowe',
    checker: 'Odette Varga',
    day: '2026-12-07',
    parts: [
      [
        'A credit lock',
        '<p>A lock is a service of a single bureau. You turn it on and off in a tap, and lenders can’t see your report there until you do. With Quillfin Premium you lock your TransUnion report; those of the other two bureaus stay open.</p>',
      ],
      [
        'A credit freeze',
        '<p>A freeze is free by law, at each of the three bureaus. You ask them one by one. Asked online or by phone, a bureau has to freeze your report within a day, and to lift that within an hour.</p>',
      ],
      [
        'Which one',
        '<p>Lock your report if you often apply for something and want it open at once. If you have been a victim of identity theft, freeze all three: only that closes every door. <a href="/edu/freeze-or-fraud-alert">A fraud alert</a> is a third way.</p>',
      ],
    ],
  },
  {
    slug: 'suppressed-credit-report/23483',
    kind: 'guides',
    title: 'What is a suppressed credit report?',
    sub_title: 'The bureau has your file, but shows it to nobody until it has heard from you.',
    author: 'Edith Marlowe',
    day: '2026-11-24',
    parts: [
      [
        'Why it happens',
        '<p>A bureau holds a report back when it can’t tell whose it is: two people share it, an address or a birth date doesn’t fit, or somebody has reported identity theft. Lenders then get no report, and neither do we.</p>',
      ],
      [
        'What you can do',
        '<p>Call the bureau that holds it back. Have your Social Security card, a photo ID and a bill with your address at hand: you may be asked for copies. It usually takes a few weeks, and your score is the same afterwards.</p>',
      ],
    ],
  },
  {
    slug: 'how-long-on-credit-report',
    kind: 'guides',
    title: 'How long does it stay on my credit report?',
    sub_title: 'Most bad news goes away after seven years, and counts for less long before that.',
    author: 'Edith Marlowe',
    day: '2026-11-20',
    parts: [
      [
        'The usual times',
        `<table class="tolbane-edu-table sortable"><thead><tr><th><p>What</p></th><th class="rank-numeric"><p>Years</p></th><th><p>Counted from</p></th></tr></thead><tbody>${shown.map(row).join('')}</tbody></table>`,
      ],
      [
        'What you can do meanwhile',
        '<p>Pay on time from now on: the newest months count most. What is wrong has to go at once. Dispute it with the bureau that shows it, which usually has 30 days to look into it.</p>',
      ],
    ],
  },
  {
    slug: 'first-emergency-fund',
    kind: 'guides',
    title: 'Your first emergency fund, one month at a time',
    sub_title: 'Three to six months of expenses sound like a lot. Begin with one.',
    author: 'Samuel Okonjo',
    day: '2026-11-06',
    parts: [
      [
        'How much',
        '<p>Count what you can’t do without: housing, food, insurance, getting to work, the minimum on each debt. That is one month. Three such months are a good goal for two earners, six for one, or for an income that changes.</p>',
      ],
      [
        'Where it belongs',
        '<p>Where you can have it within a day or two, and where it can’t lose value: a savings account that is insured. Not in stocks, and not in the account that you pay from.</p>',
      ],
      [
        'How to get there',
        '<p>Have it transferred automatically on payday. Put half of what comes unexpectedly there, like a refund. A <a href="/goals">savings goal</a> shows you how far you are.</p>',
      ],
    ],
  },
  {
    slug: 'paying-off-debt',
    kind: 'guides',
    title: 'Paying off debt: what seven experts would do first',
    sub_title: 'Highest rate or smallest balance? Both work, if you stay with it.',
    author: 'Samuel Okonjo',
    day: '2026-10-23',
    parts: [
      [
        'Two orders',
        '<p>With the <b>avalanche</b> you pay the minimum everywhere, and put everything that is left toward the debt with the highest rate. It costs the least. With the <b>snowball</b> it goes to the smallest balance. You see the first debt disappear sooner.</p>',
      ],
      [
        'Ask someone who has seen many',
        '<p>We asked people who work with debt every day. These are their own views.</p><div id="experts-gallery"></div>',
      ],
    ],
    experts,
  },
  {
    slug: 'fifty-thirty-twenty',
    kind: 'guides',
    title: 'The 50/30/20 budget, and when to leave it',
    sub_title: 'Three numbers are easier to keep than thirty.',
    author: 'Tilda Brock',
    day: '2026-10-09',
    parts: [
      [
        'The rule',
        '<p>Of what reaches your account, half goes to needs, 30% to wants, and 20% to savings and to debt beyond the minimum. From $4,000 that is $2,000, $1,200 and $800.</p>',
      ],
      [
        'When it doesn’t fit',
        '<p>Where rents are high, needs take more than half. Then keep the 20% and let the wants give way. With a debt at 20% interest, turn it around: 30% to the debt until it is gone.</p><p>Your <a href="/budget">budget</a> shows where your money really goes.</p>',
      ],
    ],
  },
  {
    slug: 'hotel-programs',
    kind: 'guides',
    title: 'Which hotel program fits how you travel?',
    sub_title: 'The best one for a road warrior is seldom the best one for a family.',
    author: 'Tilda Brock',
    day: '2026-09-25',
    parts: [
      [
        'Why spending decides',
        '<p>Points are worth a few cents for each dollar. What makes the difference are free nights and breakfast, and those begin at a certain spending. Below it, take the program with the better points. Never stay somewhere just to reach the next level.</p>',
      ],
      ['Find yours', '<div data-hotel-calculator="1"></div>'],
    ],
  },
];

/**
 * Kept apart from `guides`, but with the same type and linked in both directions, so slugs have to
 * be unique across the two lists for a link to mean one article. The list mixes kinds: the first
 * six are "guides" with a subtitle, the last four are "aw", have a question as title and leave the
 * subtitle out. Code that reads `sub_title` has to cope with its absence. Figures in the text are
 * worked out by hand and need redoing when one changes: 4.8% a year is 0.4% a month, and 1.004 to
 * the twelfth power is about 1.0491, hence the APY of 4.91%.
 */
export const answers: SeedArticle[] = [
  {
    slug: 'credit-card-delinquency/25583',
    kind: 'guides',
    title: 'What happens when a card payment is late',
    sub_title: 'The first 30 days cost a fee. After that it costs points, for years.',
    author: 'Edith Marlowe',
    checker: 'Odette Varga',
    day: '2026-10-09',
    parts: [
      [
        'Up to 30 days',
        '<p>You pay a late fee, and a low introductory rate can end. The bureaus don’t hear about it yet: pay now, and your score stays as it is. If it is your first time, ask the lender to take the fee back. Many do.</p>',
      ],
      [
        'After 30 days',
        '<p>The lender reports it, and again at 60 and 90 days. Each step counts for more. It stays on your report for <a href="/edu/how-long-on-credit-report">seven years</a>, and counts less with every month that you pay on time.</p>',
      ],
      [
        'After 180 days',
        '<p>The lender writes the debt off and usually sells it to a collector. You still owe it. Before it comes to that, call and ask for a hardship plan.</p>',
      ],
    ],
  },
  {
    slug: 'd/debt-management-program/25544',
    kind: 'guides',
    title: 'How a debt management program works',
    sub_title: 'One payment a month, lower rates, and no new cards for a while.',
    author: 'Samuel Okonjo',
    day: '2026-10-02',
    parts: [
      [
        'What it is',
        '<p>A credit counselor looks at what you earn and owe, and asks your lenders for lower rates. You then pay one sum a month to the agency, which shares it out. Most programs take three to five years.</p>',
      ],
      [
        'What it costs',
        '<p>Nonprofit agencies take a small fee each month, and less from those who can’t pay it. Your cards are usually closed in the meantime. Stay away from anyone who wants money before doing anything for you.</p>',
      ],
      [
        'Who it suits',
        '<p>People who can pay what they owe, only not at these rates. If one card is the problem, <a href="/edu/paying-off-debt">a plan of your own</a> does the same without a fee.</p>',
      ],
    ],
  },
  {
    slug: 'authorized-user/24717',
    kind: 'guides',
    title: 'Authorized user: what somebody else’s card does to your score',
    sub_title: 'You may use the card and owe nothing. Its history can still appear on your report.',
    author: 'Edith Marlowe',
    day: '2026-09-25',
    parts: [
      [
        'What it means',
        '<p>The owner of the card pays, and you may buy with it. Most issuers report the account for you, too: its limit and its age help you, its late payments don’t.</p>',
      ],
      [
        'How to leave',
        '<p>The owner calls the issuer and has you removed. Many issuers also do it when you call. Look at your <a href="/credit-report">credit report</a> after a month or two, and <a href="/edu/dispute-an-error">dispute the account</a> if it is still there.</p>',
      ],
    ],
  },
  {
    slug: 'how-to-increase-credit-limit/25857',
    kind: 'guides',
    title: 'How to ask for a higher credit limit',
    sub_title: 'Five minutes on the phone, and a few things to have at hand.',
    author: 'Samuel Okonjo',
    day: '2026-09-18',
    parts: [
      [
        'When to ask',
        '<p>After at least six months with the card and no late payment, or when you earn more than you did. Wait if you have just applied for other credit.</p>',
      ],
      [
        'What to say',
        '<ul><li>How much you earn, and what you pay for your home.</li><li>Which limit you would like, and why.</li><li>Ask first whether they will pull your report: that can cost a few points.</li></ul>',
      ],
      [
        'If they refuse',
        '<p>They have to tell you the reason. Work on that, and ask again in half a year. A high limit only helps while <a href="/edu/credit-utilization">you leave it unused</a>.</p>',
      ],
    ],
  },
  {
    slug: 'debt-collections-guide/25818',
    kind: 'guides',
    title: 'A debt went to collections: what now?',
    sub_title: 'Make sure that it is yours, then offer what you can keep up.',
    author: 'Samuel Okonjo',
    checker: 'Odette Varga',
    day: '2026-09-11',
    parts: [
      [
        'Check the debt first',
        '<p>A collector has to tell you whom you owe and how much. You have 30 days from then to dispute it in writing, and until they have answered they may not go on.</p>',
      ],
      [
        'Dealing with debt collectors',
        '<ul><li>Know what you can pay each month before you call, and offer less at first.</li><li>Ask what they would take if you paid at once.</li><li>Pay nothing before you have the agreement in writing.</li><li>Never give them access to your bank account.</li></ul>',
      ],
      [
        'What it does to your score',
        '<p>It stays on your report for <a href="/edu/how-long-on-credit-report">seven years</a>. Newer scores leave it out once it is paid.</p>',
      ],
    ],
  },
  {
    slug: 'credit-cards-collections-lawsuits/25550',
    kind: 'guides',
    title: 'Can a collector sue you?',
    sub_title: 'Yes. If you answer in time, you have a good chance of settling.',
    author: 'Samuel Okonjo',
    checker: 'Odette Varga',
    day: '2026-09-04',
    parts: [
      [
        'When it comes to that',
        '<p>Usually over larger debts that nobody has made a payment on for months. Each state has a limit of some years, after which it is too late to sue. A payment can restart that time.</p>',
      ],
      [
        'If you get a summons',
        '<p>Answer the court by the day that it names, even if you owe the money. Without an answer the collector wins, and may get part of your wages. Legal aid helps for free, and you can still settle on the way.</p>',
      ],
    ],
  },
  {
    slug: 'apr-and-apy',
    kind: 'aw',
    title: 'What is the difference between APR and APY?',
    author: 'Edith Marlowe',
    day: '2026-12-09',
    parts: [
      [
        'One leaves out interest on interest',
        '<p><b>APR</b> is the rate for a year without interest on interest, and for many loans with their fees. <b>APY</b> has interest on interest in it. An account that pays 4.8% a year, a twelfth of it each month, has an APY of 4.91%.</p><p>So compare loans by their APR, and savings by their APY, but never one with the other.</p>',
      ],
    ],
  },
  {
    slug: 'is-my-money-insured',
    kind: 'aw',
    title: 'Is the money in my bank insured?',
    author: 'Edith Marlowe',
    checker: 'Leland Oakes',
    day: '2026-11-27',
    parts: [
      [
        'Up to $250,000',
        '<p>The FDIC insures $250,000 for each depositor, at each insured bank, in each form of ownership. A joint account counts apart from an account of your own. At credit unions the NCUA does the same.</p><p>Stocks, funds, crypto and the contents of a safe deposit box aren’t insured, even if the bank sold them to you.</p>',
      ],
    ],
  },
  {
    slug: 'stolen-card',
    kind: 'aw',
    title: 'Who pays if my card is stolen?',
    author: 'Edith Marlowe',
    day: '2026-11-13',
    parts: [
      ['With a credit card, at most $50', '<p>That is the law, and most banks ask for nothing at all.</p>'],
      [
        'With a debit card, it depends on how fast you are',
        '<p>At most $50 if you report it within two business days of noticing, and up to $500 after that. More than 60 days after the statement that shows it, you can lose everything that was taken since. So report it first, and look for the card later.</p>',
      ],
    ],
  },
  {
    slug: 'does-checking-hurt',
    kind: 'aw',
    title: 'Does it hurt my score when I check it?',
    author: 'Tilda Brock',
    day: '2026-10-30',
    parts: [
      [
        'No, never',
        '<p>When you look yourself, it is a soft inquiry, which lenders don’t see. Only an application for credit leaves a hard one. It usually costs a few points, and counts for a year.</p><p>Several applications for a mortgage or car loan within two weeks count as one, so do compare.</p>',
      ],
    ],
  },
];

/** Pages of public bodies, where the information is free and nobody sells anything. */
export const official = [
  { slug: 'https://www.annualcreditreport.com/', title: 'Your free credit reports from all three bureaus' },
  { slug: 'https://www.identitytheft.gov/', title: 'What to do after identity theft, step by step' },
  { slug: 'https://www.consumerfinance.gov/complaint/', title: 'Complain about a bank or a lender' },
];
