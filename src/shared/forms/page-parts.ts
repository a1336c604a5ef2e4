import { FormField, FormRoot } from '@angular/forms/signals';
import { RouterLink } from '@angular/router';
import { Busy } from '../directives/busy';
import { CleanHTML } from '../directives/clean-html';
import { Delta } from '../display/delta';
import { Icon } from '../display/icon';
import { MoneyFigure } from '../display/money-figure';
import { Plume } from '../display/plume';
import { QuillBar } from '../display/quill-bar';
import { ToolTipComponent } from '../display/tool-tip';
import { PageHead } from '../page/page-head';
import { DropDown } from './dropdown/dropdown';
import { FieldFrame } from './field-frame';
import { FieldMessage } from './field-message';
import { NumberField } from './number/number-field';
import { SentForm } from './sent-form';
import { TextField } from './text-field';
import { Checkbox } from './toggles/checkbox';
import { RadioGroup } from './toggles/radio-group';
import { Toggle } from './toggles/toggle';

/**
 * What most templates consist of, for a component's `imports`. Only what the template uses ends up in the bundle. A page's
 * own file is different: the build keeps all that it exports. So a list that contains this has a file of its own.
 * Rooms below `shared/overlay` can't import this. They list what they use.
 */
export const pageParts = [
  Busy,
  Checkbox,
  CleanHTML,
  Delta,
  DropDown,
  FieldFrame,
  FieldMessage,
  FormField,
  FormRoot,
  Icon,
  MoneyFigure,
  NumberField,
  PageHead,
  Plume,
  QuillBar,
  RadioGroup,
  RouterLink,
  SentForm,
  TextField,
  Toggle,
  ToolTipComponent,
] as const;
