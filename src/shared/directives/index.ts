import { KeysPipe, MoneyFormat, NgDatePipe, PhoneFormat, ReplaceDateVariablesPipe, UniqueByKeyPipe } from '../pipes';
import { AriaHidden } from './aria-hidden';
import { AriaLabelSelf, ngAriaLive, ngAriaText } from './aria-labels';
import { Attribute, ngSvg } from './attributes';
import { CleanBind } from './clean-bind';
import { CleanHTML } from './clean-html';
import { ngFocus } from './focus';
import { FocusTrap } from './focus-trap';
import { FormSubmit } from './form-submit';
import { Hidden } from './hidden';
import { ImageError, ImageLoader, ngImg } from './images';
import { NativeTouchGesturesMainRegion } from './main-region';
import { SpeakWhen } from './speak-when';
import { ngStickyOberserver, StickyScroller } from './sticky';
import { Tippy } from './tippy';
import { TouchGestures } from './touch-gestures';
import { ngScrollPrevent, NoClick, TouchSlider } from './touches';
import { ZenScroll } from './zen-scroll';

/** For components that use many directives. Only those that the template uses end up in the bundle. */
export const DirectivesModule = [
  AriaHidden,
  AriaLabelSelf,
  Attribute,
  CleanBind,
  CleanHTML,
  FocusTrap,
  FormSubmit,
  Hidden,
  ImageError,
  ImageLoader,
  NativeTouchGesturesMainRegion,
  ngAriaLive,
  ngAriaText,
  ngFocus,
  ngImg,
  ngScrollPrevent,
  ngStickyOberserver,
  ngSvg,
  NoClick,
  SpeakWhen,
  StickyScroller,
  Tippy,
  TouchGestures,
  TouchSlider,
  ZenScroll,

  KeysPipe,
  MoneyFormat,
  NgDatePipe,
  PhoneFormat,
  ReplaceDateVariablesPipe,
  UniqueByKeyPipe,
] as const;

export { Sanitize } from '../util/sanitize';
export * from './aria-hidden';
export * from './aria-labels';
export * from './attributes';
export * from './clean-bind';
export * from './clean-html';
export * from './focus';
export * from './focus-trap';
export * from './form-submit';
export * from './images';
export * from './intersect-observer';
export * from './main-region';
export * from './popup';
export * from './scroller-service';
export * from './speak-when';
export * from './sticky';
export * from './tippy';
export * from './touch-gestures';
export * from './touches';
export * from './zen-scroll';
export { Hidden } from './hidden';
