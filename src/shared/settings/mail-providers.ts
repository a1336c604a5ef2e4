/**
 * Finds the webmail page for an email address by comparing the end of its lowercased form with a
 * fixed table. An address with no listed ending gives undefined.
 */
export interface MailProvider {
  name: string;
  address: string;
  endings: readonly string[];
}

const providers: readonly MailProvider[] = [
  { name: 'Gmail', address: 'https://mail.google.com/', endings: ['@gmail.com', '@googlemail.com'] },
  {
    name: 'Outlook',
    address: 'https://outlook.live.com/',
    endings: ['@outlook.com', '@hotmail.com', '@live.com', '@msn.com'],
  },
  { name: 'Yahoo', address: 'https://mail.yahoo.com/', endings: ['@yahoo.com', '@ymail.com'] },
  { name: 'iCloud', address: 'https://www.icloud.com/mail', endings: ['@icloud.com', '@me.com', '@mac.com'] },
  { name: 'AOL', address: 'https://mail.aol.com/', endings: ['@aol.com'] },
];

/** The provider of an address, with the page where its mail can be read. */
export const GetProvider = (email: string): MailProvider | undefined =>
  providers.find(({ endings }) => endings.some((ending) => email.toLowerCase().endsWith(ending)));
