/*
 * Picks the icon for a biometric kind; null also gets the fingerprint.
 */
import fingerprint from '@phosphor-icons/core/regular/fingerprint.svg';
import face from '@phosphor-icons/core/regular/scan-smiley.svg';

export const bioSign = (kind: string | null): string => (kind === 'face' ? face : fingerprint);
