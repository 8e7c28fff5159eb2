import { spawn, type SpawnOptions } from 'node:child_process';
import { delimiter, join, resolve } from 'node:path';

/** The project's folder, whatever folder the command was called from. */
export const root = resolve(import.meta.dirname, '../..');

/** Finds the project's own tools, and the Node.js that they need, before those of the machine. */
export const toolEnvironment = {
  ...process.env,
  PATH: [join(root, 'node_modules/.bin'), process.env['PATH']].join(delimiter),
};

/** Runs a tool of the project in this terminal and resolves with its exit code. */
export function run(tool: string, args: string[], options: SpawnOptions = {}): Promise<number> {
  return new Promise((done, fail) => {
    spawn(tool, args, { cwd: root, env: toolEnvironment, stdio: 'inherit', ...options })
      .once('error', fail)
      .once('close', (code) => done(code ?? 1));
  });
}
