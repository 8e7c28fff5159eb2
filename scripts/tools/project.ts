import { spawn, type SpawnOptions } from 'node:child_process';
import { delimiter, join, resolve } from 'node:path';

/** The project's folder, whatever folder the command was called from. */
export const root = resolve(import.meta.dirname, '../..');

/** Finds the project's own tools, and the Node.js that they need, before those of the machine. */
export const toolEnvironment = {
  ...process.env,
  PATH: [join(root, 'node_modules/.bin'), process.env['PATH']].join(delimiter),
};

/** Ends the command with what went wrong, for `.catch`. */
export function giveUp(error: unknown): never {
  console.error(error instanceof Error ? error.message : error);
  process.exit(1);
}

/** Runs a tool of the project in this terminal and resolves with its exit code. */
export function run(tool: string, args: string[], options: SpawnOptions = {}): Promise<number> {
  return new Promise((done, fail) => {
    spawn(tool, args, { cwd: root, env: toolEnvironment, stdio: 'inherit', ...options })
      .once('error', fail)
      .once('close', (code) => done(code ?? 1));
  });
}

/** Runs a tool of the project in silence and resolves with its exit code and all that it said. */
export function capture(
  tool: string,
  args: string[],
  env: Record<string, string> = {},
): Promise<{ code: number; output: string }> {
  return new Promise((done) => {
    const child = spawn(tool, args, {
      cwd: root,
      env: { ...toolEnvironment, ...env, FORCE_COLOR: process.stdout.isTTY ? '1' : '0' },
      stdio: ['ignore', 'pipe', 'pipe'],
    });
    let output = '';
    const collect = (chunk: string): void => void (output += chunk);
    child.stdout.setEncoding('utf8').on('data', collect);
    child.stderr.setEncoding('utf8').on('data', collect);
    child.once('error', (error) => done({ code: 1, output: String(error) }));
    child.once('close', (code) => done({ code: code ?? 1, output }));
  });
}
