/** Texts of reviews, by what they are about and the number of stars. Each page uses them in this order. */
export const reviewTexts: Record<'company' | 'person' | 'card', Record<number, string[]>> = {
  company: {
    5: [
      'I moved here after fifteen years elsewhere, and somebody called me back the same afternoon. The papers fit on one page.',
      'They told me about a cheaper option than the one I had asked for. I didn’t expect that from them, and I have stayed since.',
      'Every question had an answer within a day. When I made a mistake with a payment, they reversed the fee without my asking twice.',
      'Signing up took ten minutes on my phone. The app shows what is pending, and that is all I need.',
    ],
    4: [
      'Good people and fair prices. The phone line is busy on Monday mornings, so call later in the week.',
      'No surprises in three years. I would like longer opening hours on Saturdays.',
      'They do what they say. Moving my automatic payments over needed one form more than it should.',
    ],
    3: [
      'Fine for everyday things. For anything unusual I was sent from one desk to the next.',
      'It works, but it took two weeks and four emails to change my address.',
    ],
  },
  person: {
    5: [
      'Listened for half an hour before saying a word about money. I left with three things to do, and have done all of them.',
      'Explained each page until I could explain it to my sister. I knew the price before we began.',
      'Answers emails in the evening, in sentences that anybody understands.',
      'Told me that I didn’t need the expensive version. That is why I came back.',
    ],
    4: [
      'Very thorough. It took a few weeks to get the first appointment.',
      'Clear advice and a fair bill. I would have liked a written summary without asking for it.',
      'Knows the subject inside out, and sometimes forgets that I don’t.',
    ],
    3: [
      'Friendly and competent, but twice I had to ask what came of my questions.',
      'The result was good. I had hoped that it would be quicker.',
    ],
  },
  card: {
    5: [
      'Applied on a Sunday evening, and the card was in the mail on Thursday. The app shows each payment within seconds.',
      'Somebody had copied my number. They called me before I had noticed, and a new card came two days later.',
      'I have had it for three years, and the terms are still those that I signed.',
    ],
    4: [
      'Does what it says. I would like to choose the day on which the payment is due.',
      'A good card with a small limit. After a year they raised it.',
    ],
    3: ['The card is fine. To close my old one I had to call twice.'],
    1: ['I was turned down, and it took them ten days to tell me why.'],
  },
};

/**
 * Ten names, one more than the largest group of texts above: company and person have nine texts
 * each (4 + 3 + 2), and card has seven (3 + 2 + 1 + 1). A page that shows each text of its group
 * once can therefore put a different name under each. That stops working when a group grows to
 * eleven texts, so add names along with texts. Nothing here ties a name to a text or to a number
 * of stars; a name has only its position in the list, and inserting one in the middle moves all
 * those after it.
 */
export const reviewers = [
  'Lena F.',
  'Ruben H.',
  'Ada M.',
  'Colm D.',
  'Imani S.',
  'Pavel R.',
  'June T.',
  'Hector V.',
  'Mei L.',
  'Oscar B.',
];

/** Stars given on other websites, by company. */
export const ratedElsewhere: Partial<Record<string, string>> = { 'Evergreen Mutual': '4454', 'Harbor Bank': '545' };

/** What a company replied to its newest review with a text. */
export const officialReplies: Partial<Record<string, string>> = {
  'Harbor Bank': 'Thank you. Your note hangs in the kitchen of our branch now.',
};
