import './profile.ts';
import './report.ts';
import './session.ts';
