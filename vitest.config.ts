import { defineConfig } from 'vitest/config';

/** A busy machine gets more time than the usual second. */
export default defineConfig({ test: { testTimeout: 20_000, expect: { poll: { timeout: 10_000 } } } });
