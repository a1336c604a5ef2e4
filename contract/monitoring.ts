/** One thing that is looked for on the dark web. */
export interface MonitoredRecord {
  value: string;
  /** In how many breaches it was found. */
  exposedCount: number;
  /** The newest, as "YYYY-MM-DD". */
  exposedAt: string | null;
}

export interface MonitorData {
  email: MonitoredRecord[];
  phone: MonitoredRecord[];
  password: MonitoredRecord[];
}

export interface MonitoringCalls {
  user_monitoring_data: { answer: MonitorData };
}
