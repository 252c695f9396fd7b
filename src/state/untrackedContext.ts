import '#/base/buildFlags';
import { _allowStateChanges, configure, untracked } from 'mobx';

function reportUntrackedReads(report: boolean) {
  configure({ observableRequiresReaction: report, computedRequiresReaction: report });
}

// State is changed by plain store operations, so changes need no action around them.
configure({ enforceActions: 'never' });
if (__TEST__) reportUntrackedReads(true);

let depth = 0;

/** Runs the function without recording what it reads. */
export function untrackedContext<T>(run: () => T): T {
  if (!__TEST__) return untracked(run);
  if (depth === 0) reportUntrackedReads(false);
  depth += 1;
  try {
    return _allowStateChanges(true, () => untracked(run));
  } finally {
    depth -= 1;
    if (depth === 0) reportUntrackedReads(true);
  }
}
