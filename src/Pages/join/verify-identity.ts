/*
 * Runs the partner's document check and then lets the service decide what comes next. The guard
 * supplies the inquiry id and the retry flag. On entry the page looks for cameras, ShowScreen
 * picks what to show, RetryCamera asks for access, and Submit runs the check and hands its outcome
 * to UpdateVerificationStatus, which opens the next screen or shows a result. SendSMS moves the
 * check to a phone instead. The signals submitting and sending_sms together keep these actions
 * from overlapping, and _recovery decides whether requests need a session.
 */
import { Component, computed, signal } from '@angular/core';
import info from '@phosphor-icons/core/regular/sliders-horizontal.svg';
import { API } from '../../shared/api/api';
import { baseUrl } from '../../shared/core/addresses';
import { events } from '../../shared/core/events';
import { settings } from '../../shared/core/settings';
import { pageParts } from '../../shared/forms/page-parts';
import { AppData } from '../../shared/http/app-data';
import { AppError, CloseQuillpass, HandleUserDropOff } from '../../shared/join/join-module';
import { checkIdentity } from '../../shared/outside/identity';
import { pageRoutes } from '../../shared/page/route-guard';
import { hasSession } from '../../shared/session/user-session';
import { isMobile, isNativeApp } from '../../shared/util/platform';
import { type Accepted, JoinPage } from './join-page';
import { JoinScreen } from './join-screen';
import { cameraHelp, GetOS } from './recovery/operating-system';
import { type IdentityStart, inRecovery, VerifyIdentityGuard } from './recovery/verify-identity-guard';

type Action = 'update-verification-status';
type Screen = 'default' | 'landing' | 'denied';

const why_camera = "We need to use your camera to validate your driver's license or government ID.";
const why_access = "We will need access to your camera in order to validate your driver's license or state ID.";
const refusals = ['NotAllowedError', 'PermissionDeniedError'];

/** A partner checks an identity document with the camera of this device or of the member's phone. */
@Component({
  selector: 'verify-identity',
  imports: [JoinScreen, pageParts],
  templateUrl: 'verify-identity.html',
  styleUrl: 'recovery/recovery.scss',
})
export class VerifyIdentify extends JoinPage<Action, object, IdentityStart> {
  protected override action: Action = 'update-verification-status';
  protected readonly inquiryId = computed(() => this.data().inquiryId);
  protected readonly screen = signal<Screen>('default');
  protected readonly heading = signal('Confirm your identity');
  protected readonly subHeading = signal("We need to validate your driver's license or state ID.");
  protected readonly no_camera = signal(false);
  /**
   * Starts as true in the app, because onRouteSuccess skips the search for cameras there.
   */
  protected readonly camera_granted = signal(isNativeApp());
  protected readonly system_denied = signal(false);
  protected readonly sms_sent = signal(false);
  protected readonly sending_sms = signal(false);
  /** Asks whether to continue on the member's phone. */
  protected readonly ask_phone = signal(false);
  protected readonly completed = signal(false);
  protected readonly is_native_app = isNativeApp();
  protected readonly isMobileBrowser = !isNativeApp() && isMobile();
  protected readonly is_velmora_user = hasSession();
  protected readonly support = settings.support;
  protected readonly info = info;
  protected readonly help = computed(() =>
    cameraHelp({
      os: GetOS({ platform: platformName(), userAgent: navigator.userAgent }),
      system_denied: this.system_denied(),
      in_app: this.is_native_app,
      chrome: navigator.userAgent.includes('Chrome'),
    }),
  );
  /**
   * Uses the same test as the guard, so both agree on whether a session is needed. Field
   * initializers run right after super returns, so the constructor can already read the value.
   */
  private readonly _recovery = inRecovery(this.state);

  constructor() {
    super({});
    this._needs_session = !this._recovery;
  }

  override ngOnInit(): void {
    super.ngOnInit();
    void this.onRouteSuccess(this.data());
  }

  async onRouteSuccess({ retry }: IdentityStart): Promise<void> {
    if (this._recovery) this.subHeading.set("We need to validate your state ID or driver's license.");
    if (!this.is_native_app) {
      // Browsers leave out mediaDevices on insecure pages, and the listing can also fail. Both
      // cases give an empty list and so count as no camera.
      const devices = (await navigator.mediaDevices?.enumerateDevices().catch(() => [])) ?? [];
      const cameras = devices.filter(({ kind }) => kind === 'videoinput');
      this.no_camera.set(!cameras.length);
      // Browsers only reveal the names of cameras after the member has allowed access.
      this.camera_granted.set(cameras.some(({ label }) => label));
    }
    // Has to come after the search, because ShowScreen chooses its text by no_camera and
    // camera_granted.
    if (retry) this.ShowScreen('landing');
  }

  ShowScreen(screen: Screen): void {
    this.screen.set(screen);
    this.ask_phone.set(false);
    this.sms_sent.set(false);
    if (screen !== 'landing') return;
    // The app has no landing screen: the check starts at once over the default one.
    if (this.is_native_app) {
      this.screen.set('default');
      void this.Submit();
    } else if (this.no_camera()) this._Say('No camera detected on this device', why_camera);
    else if (this.camera_granted()) {
      const easier = this.isMobileBrowser ? '' : " Some people find it easier to use their phone's camera.";
      this._Say('Camera Access Needed to Validate your ID\u00a0', why_access + easier);
    } else {
      this._Say('Allow Quillfin to use your camera', why_access);
      // Reached only if there is a camera but no access yet, so the browser's question appears
      // together with the text that explains it.
      void this.RetryCamera();
    }
  }

  private _Say(heading: string, sub: string): void {
    this.heading.set(heading);
    this.subHeading.set(sub);
  }

  /** Asks for access to the camera and starts the check. Returns false if the member wasn't asked. */
  async RetryCamera(): Promise<boolean> {
    if (this._Busies()) return false;
    if (this.is_native_app) {
      void this.Submit();
      return false;
    }
    this.submitting.set(true);
    let tracks: MediaStreamTrack[];
    try {
      const stream = await navigator.mediaDevices.getUserMedia({ video: true });
      tracks = stream.getVideoTracks();
      // The stream was only opened to ask for access. The check opens the camera itself.
      for (const track of stream.getTracks()) track.stop();
    } catch (failure) {
      // A 'NotAllowedError' counts as the member's refusal and leaves this false. Another error,
      // such as 'NotReadableError', sets it, and the help text changes with it.
      this.system_denied.set(!refusals.includes((failure as Error).name));
      this.ShowScreen('denied');
      this._Say('Camera blocked', why_camera);
      return true;
    } finally {
      this.submitting.set(false);
    }
    // Both signals must be up to date before ShowScreen('landing'). With one video track it finds
    // the access granted; with none it reports a missing camera. In neither case does it call
    // RetryCamera again.
    this.no_camera.set(!tracks.length);
    this.camera_granted.set(tracks.length > 0);
    this.ShowScreen('landing');
    // Works only because the finally block has already cleared submitting. Otherwise Submit would
    // return at its own busy check.
    if (tracks.length) void this.Submit();
    return true;
  }

  /** Runs the partner's check. */
  override async Submit(): Promise<void> {
    const inquiryId = this.inquiryId();
    // The guard gives null if the check couldn't be started, and then nothing happens here.
    if (this._Busies() || !inquiryId) return;
    this.submitting.set(true);
    // Turns the outcome into a value: null for success, otherwise the reason. A rejection without
    // a reason becomes an empty object, so it still counts as a failure.
    const failure = await this._Check(inquiryId).then(
      () => null,
      (reason?: { status?: unknown }) => reason ?? {},
    );
    this.submitting.set(false);
    // Runs after failures and cancellations too, so the service is asked for the result in every
    // case.
    await this.UpdateVerificationStatus(!failure, failure?.status === 'canceled');
  }

  private async _Check(inquiryId: string): Promise<unknown> {
    if (!this.is_native_app) return checkIdentity(inquiryId);
    // Imported on demand, so browsers never load the native module.
    const { launch } = await import('../../native/modules/persona');
    return launch(inquiryId, settings.development);
  }

  protected override _GetParams() {
    return { inquiryId: this.inquiryId() ?? '' };
  }

  /** The service asks the partner for the result. What this page knows only decides what it shows. */
  async UpdateVerificationStatus(completed: boolean, canceled = false): Promise<void> {
    const answer = await this._Post();
    if (!answer || this._XhrErrorHandler(answer)) return;
    const { next } = answer.data as Accepted<Action>;
    // The service's next screen wins even if the check failed on this device. Without one, a
    // completed check shows the completed state, a cancelled one shows nothing, and another
    // failure shows the error dialog.
    if (next) this.NavigateToQuillpass(next);
    else if (completed) this.completed.set(true);
    else if (!canceled)
      events.emit('$app:error', {
        title: "We couldn't check your document",
        content: `Please try again. If that doesn't help, email us at ${this.support}.`,
        btnText: 'Got it',
      });
  }

  /** Opens the next screen of the flow. */
  NavigateToQuillpass(screen: string, cancel = false): void {
    // Nothing here clears this again, so the other actions stay blocked while the page is being
    // left.
    this.submitting.set(true);
    const on_its_own = !AppData.group('qp-data')?.quillPassRequestId;
    if (screen === 'close') return CloseQuillpass(cancel);
    if (screen === 'quillpass/user/incomplete-fixed' && on_its_own) return CloseQuillpass();
    if (screen.startsWith('notice:')) return HandleUserDropOff('join', screen);
    // Accepts a name with or without the prefix: '/join/emailchange' and 'emailchange' both give
    // 'emailchange'.
    const name = screen.replace(/^\/join\//, '');
    const next = 'dashboard';
    let state = {};
    if (name === 'phone') {
      AppData.group('join:/phone', { required: true });
      state = { next };
    } else if (name === 'emailchange') state = { emailFlow: true, next };
    else if (name === 'resetphone') {
      // The new phone screen needs to know whose account it is, so the account is stored for it
      // before the navigation.
      const fpdata = this._Account();
      AppData.group('join:/resetphone', { email: fpdata.email, fpdata, recoveryFlow: true });
    }
    // Replaces the history entry, so the Back button doesn't lead to the finished check.
    void this._NextScreen(name, { state, replaceUrl: true });
  }

  /** The phone number or email address of the account that is being recovered. */
  private _Account(): { phone?: string; email?: string } {
    return (this.state['recoveryFlowData'] ?? {}) as { phone?: string; email?: string };
  }

  /** Offers to continue on the member's phone. */
  ContinuePhone(): void {
    this.ask_phone.set(true);
  }

  /** Sends a link that opens this check on the member's phone. */
  async SendSMS(): Promise<boolean> {
    if (this._Busies()) return false;
    // Outside recovery this is an empty object, so both are undefined.
    const { phone, email } = this._Account();
    const here = encodeURIComponent(`${baseUrl()}${location.pathname}`);
    // In recovery the phone has no session either, so the link leads to the password reset.
    // Otherwise it leads to the login, which gets this page as redirect_to. That address is
    // encoded because it sits inside another query: '/' becomes '%2F'.
    const url = this._recovery
      ? `${baseUrl()}/join/lostpass?ar=1`
      : `${baseUrl()}/join/login?session_expire=1&redirect_to=${here}`;
    const action = 'quillpass_send_verify_id_sms';
    const sent = await this._Busy(
      () =>
        API.fetch({
          data: { action, url, ...(this._recovery && (phone ? { phone } : email && { email })) },
          needs_session: this._needs_session,
          encryptprops: this._encryptparams,
          readheaders: true,
          events: false,
        }),
      action,
      this.sending_sms,
    );
    // The result tells whether a send was attempted, not whether it worked: only the busy check
    // above returns false.
    if (!sent) return true;
    if (sent.data.error) {
      const message =
        sent.data.message === 'limit exceeded' ? 'We sent you several links. Please use the last one.' : '';
      AppError({ ...sent, rayid: sent.headers.get('CF-Ray') ?? undefined }, action, false, message);
    } else this.sms_sent.set(true);
    return true;
  }

  /**
   * Checked at the start of RetryCamera, Submit and SendSMS, so a camera check and a text message
   * can't run at the same time.
   */
  private _Busies(): boolean {
    return this.submitting() || this.sending_sms();
  }

  Continue(): void {
    if (this.is_velmora_user) this._GoOn('dashboard');
    else void this._NextScreen('/homepage');
  }
}

/**
 * Only some browsers have userAgentData, and TypeScript's DOM types may lack it, hence the cast.
 * An absent or empty platform falls back to navigator.platform.
 */
function platformName(): string {
  const { userAgentData, platform } = navigator as Navigator & { userAgentData?: { platform: string } };
  return userAgentData?.platform || platform;
}

/**
 * The object that the guard's onEnter returns is what the page reads through data().
 */
export const RoutePageModule = pageRoutes(VerifyIdentify, VerifyIdentityGuard);
