/** The United States come first, because most merchants are there. */
export const countryOptions = [
  'United States',
  ...(
    'Argentina,Australia,Austria,Bahamas,Belgium,Brazil,Canada,Chile,China,Colombia,Costa Rica,Croatia,Czechia,' +
    'Denmark,Dominican Republic,Ecuador,Egypt,Finland,France,Germany,Greece,Guatemala,Hong Kong,Hungary,Iceland,India,' +
    'Indonesia,Ireland,Israel,Italy,Jamaica,Japan,Kenya,Luxembourg,Malaysia,Mexico,Morocco,Netherlands,New Zealand,' +
    'Nigeria,Norway,Pakistan,Panama,Peru,Philippines,Poland,Portugal,Puerto Rico,Romania,Saudi Arabia,Singapore,' +
    'Slovakia,Slovenia,South Africa,South Korea,Spain,Sweden,Switzerland,Taiwan,Thailand,Türkiye,Ukraine,' +
    'United Arab Emirates,United Kingdom,Uruguay,Vietnam'
  ).split(','),
];
