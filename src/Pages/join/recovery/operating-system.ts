const mac = ['mac', 'macOS', 'Macintosh', 'MacIntel', 'MacPPC', 'Mac68K'];
const windows = ['Win32', 'Win64', 'Windows', 'WinCE', 'Win'];

export type OperatingSystem = 'Mac OS' | 'iOS' | 'Windows' | 'Android' | 'Linux';

export function GetOS({ platform, userAgent }: { platform: string; userAgent: string }): OperatingSystem | undefined {
  if (mac.includes(platform)) return 'Mac OS';
  if (['iPhone', 'iPad', 'iPod'].includes(platform)) return 'iOS';
  if (windows.includes(platform)) return 'Windows';
  if (userAgent.includes('Android')) return 'Android';
  return platform.includes('Linux') ? 'Linux' : undefined;
}

export interface Blocked {
  os: OperatingSystem | undefined;
  /** The system or the browser blocks the camera, not the member. */
  system_denied: boolean;
  in_app: boolean;
  chrome: boolean;
}

/** Explains how to allow the camera again. "steps" stands for a drawing with the browser's own icon. */
export function cameraHelp({ os, system_denied, in_app, chrome }: Blocked): string {
  if (in_app && os === 'iOS') return 'Open Settings on your iPhone, tap Quillfin, and switch on Camera.';
  if (in_app) return "Open your phone's settings, tap Apps, Quillfin and Permissions, and allow the camera.";
  if (!system_denied && os === 'Android') return 'steps';
  if (!system_denied)
    return 'Your browser does not have permission to access the camera. Please check your browser settings.';
  const might =
    'Your browser might not have permission to access your camera. To fix this problem, click Retry and allow';
  return `${might} ${chrome ? 'Chrome to access' : 'access'} the camera.`;
}
