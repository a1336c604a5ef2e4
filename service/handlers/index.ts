import './dashboard.ts';
import './monitoring.ts';
import './offers.ts';
import './plans.ts';
import './profile.ts';
import './quillmark.ts';
import './report.ts';
import './session.ts';
