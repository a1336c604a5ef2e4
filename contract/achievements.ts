/** Something that a member has achieved, or is about to. */
export interface CelebratoryEvent {
  /** What was reached, such as "UTILIZATION_RATE_BELOW_30". The code decides which badge is drawn. */
  celebratoryEventCode: string;
  /** May have markup. */
  displayName: string;
  /** Empty until it is achieved. */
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
