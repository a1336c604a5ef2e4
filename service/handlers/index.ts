import './budgeting.ts';
import './budgeting-accounts.ts';
import './profile.ts';
import './report.ts';
import './session.ts';
