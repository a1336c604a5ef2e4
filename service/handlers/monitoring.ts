import { on } from '../registry.ts';

on('user_monitoring_data', ({ member }) => ({
  email: [{ value: member.email, exposedCount: 0, exposedAt: null }],
  phone: [],
  password: [],
}));
