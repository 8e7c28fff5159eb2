/** Whether a typed PIN was right, and how many attempts are left when it was not. */
export class PinCheckResult {
  private constructor(
    readonly Success: boolean,
    readonly AttemptsRemaining: number,
  ) {}

  static success(): PinCheckResult {
    return new PinCheckResult(true, 0);
  }

  static fail(attemptsRemaining = 0): PinCheckResult {
    return new PinCheckResult(false, attemptsRemaining);
  }
}
