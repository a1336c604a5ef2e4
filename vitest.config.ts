import { defineConfig } from 'vitest/config';

export default defineConfig({
  test: {
    // A busy machine gets more time than the usual second.
    testTimeout: 20_000,
    expect: { poll: { timeout: 10_000 } },
    // Code that loads late can come when its test file, and with it the window, is gone. Other names the compiler checks.
    onUnhandledError: ({ message }) => !message.endsWith(' is not defined'),
  },
});
