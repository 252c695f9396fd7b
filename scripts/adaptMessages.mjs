// Adapts the generated message code. Each replacement must match somewhere, so that a new
// generator version cannot silently drop one.
import { readFileSync, writeFileSync, readdirSync } from 'node:fs';
import { join } from 'node:path';

const rules = [
  // 64-bit integers above 2^53 are rounded, not refused
  [/(function longToNumber\(.*\): number \{)\n[\s\S]*?\n\}/g, '$1\n  return globalThis.Number(int64);\n}'],
  // a map pair given as null counts as absent
  [/if \(value !== undefined\) \{/g, 'if (value !== undefined && value !== null) {'],
  // a received "__proto__" key must not replace the map's prototype
  [/if \((entry\d+)\.value !== undefined\) \{/g, 'if ($1.value !== undefined && $1.key !== "__proto__") {'],
];
const hits = rules.map(() => 0);
const dir = process.argv[2] ?? 'src/proto';
for (const name of readdirSync(dir, { recursive: true })) {
  if (!name.endsWith('.ts')) continue;
  const path = join(dir, name);
  let text = readFileSync(path, 'utf8');
  rules.forEach(([pattern, by], i) => {
    hits[i] += text.match(pattern)?.length ?? 0;
    text = text.replace(pattern, by);
  });
  writeFileSync(path, text);
}
if (hits.includes(0)) throw new Error(`a replacement matched nothing: ${hits}`);
