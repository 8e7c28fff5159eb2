/** An amount with the code of its currency. */
export class Money {
  constructor(
    public Amount: number,
    public Currency: string,
  ) {}
}
