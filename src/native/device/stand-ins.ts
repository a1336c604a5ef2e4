// A real phone needs none. The sample build replaces this file with stand-ins.sample.ts.
export {};
