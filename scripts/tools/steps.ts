import { capture } from './project.ts';

export interface Step {
  name: string;
  /** A tool and its arguments. */
  command: [string, ...string[]];
  env?: Record<string, string>;
  /** Starts when these have passed, and is left out when one has failed. */
  after?: string[];
  /** Reads what the step's tests have reported; for steps that run tests. */
  count?: () => Promise<TestCount>;
}

export interface TestCount {
  passed: number;
  failed: number;
}

interface Result extends TestCount {
  name: string;
  ok: boolean;
}

/**
 * Runs the steps side by side, `places` at a time in the given order. A step speaks only when it
 * fails; the others take one line each.
 */
export async function runSteps(steps: Step[], places: number): Promise<Result[]> {
  const results: Result[] = [];
  const waiting = [...steps];
  const running = new Map<string, Promise<void>>();

  const take = async (step: Step): Promise<void> => {
    const result = await runStep(step);
    results.push(result);
    running.delete(step.name);
  };

  while (waiting.length || running.size) {
    for (const step of [...waiting]) {
      const before = (step.after ?? []).map((name) => results.find((r) => r.name === name));
      const blocked = before.some((result) => result && !result.ok);
      if (!blocked && (running.size >= places || before.includes(undefined))) continue;
      waiting.splice(waiting.indexOf(step), 1);
      if (blocked) {
        console.log(`✗ ${step.name}: left out, since ${step.after?.join(', ')} failed`);
        results.push({ name: step.name, ok: false, passed: 0, failed: 0 });
      } else {
        running.set(step.name, take(step));
      }
    }
    if (running.size) await Promise.race(running.values());
  }
  return results;
}

async function runStep({ name, command, env, count }: Step): Promise<Result> {
  const [tool, ...args] = command;
  const start = performance.now();
  const { code, output } = await capture(tool, args, env);
  const seconds = ((performance.now() - start) / 1000).toFixed(1);
  const counted = await count?.().catch(() => undefined);
  const tests = counted ?? { passed: 0, failed: 0 };
  // A runner that ends well but leaves no report has not run.
  const ok = code === 0 && tests.failed === 0 && (!count || !!counted);
  const passed = counted ? `, ${tests.passed} passed` : '';
  if (ok) console.log(`✓ ${name} (${seconds} s${passed})`);
  else console.log(`✗ ${name} (${seconds} s)\n${output.trimEnd().replace(/^/gm, '    ')}\n`);
  return { name, ok, ...tests };
}
