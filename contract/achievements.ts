/** Something that a member reached, or is about to. */
export interface CelebratoryEvent {
  /** What it is for: "UTILIZATION_RATE_BELOW_30". Its badge is drawn after it. */
  celebratoryEventCode: string;
  /** May have markup. */
  displayName: string;
  /** Empty before it is reached. */
  date: string;
  details: string;
}

export interface Achievements {
  legalFirstName: string;
  events: { newEvents: CelebratoryEvent[]; nextEvents: CelebratoryEvent[]; oldEvents: CelebratoryEvent[] };
}

export interface AchievementCalls {
  'get-celebratory-events': { answer: Achievements };
}
