// Installs missing packages and makes the sample's keys. It runs on the machine's own Node, which may be as old as
// version 20.
import { execSync } from 'node:child_process';
import { generateKeyPairSync } from 'node:crypto';
import { copyFileSync, existsSync, mkdirSync, readFileSync, writeFileSync } from 'node:fs';

const wanted = 'package-lock.json';
const installed = 'node_modules/installed.json';

if (!existsSync(installed) || !readFileSync(installed).equals(readFileSync(wanted))) {
  execSync('npm ci --loglevel=error', { stdio: 'inherit' });
  copyFileSync(wanted, installed);
}

// Each copy of the project has its own two key pairs: "fields" for values that only the service may read, "updates" for
// signing bundles.
const keys = '.sample';
if (!existsSync(`${keys}/public.json`)) {
  const pairs = { fields: generateKeyPairSync('x25519'), updates: generateKeyPairSync('ed25519') };
  const half = (name, part) =>
    Object.fromEntries(
      Object.entries(pairs).map(([use, pair]) => [
        use,
        Buffer.from(pair[name].export({ format: 'jwk' })[part], 'base64url').toString('base64'),
      ]),
    );
  mkdirSync(keys, { recursive: true });
  writeFileSync(`${keys}/private.json`, JSON.stringify(half('privateKey', 'd')), { mode: 0o600 });
  writeFileSync(`${keys}/public.json`, JSON.stringify(half('publicKey', 'x')));
}
