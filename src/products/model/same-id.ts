/** Addresses put identifiers into capitals, and a loan's own is in small letters: case never counts. */
export function sameId(
  first: string | null | undefined,
  second: string | null | undefined,
): boolean {
  return !!first && first.toUpperCase() === second?.toUpperCase();
}

export function findById<Product extends { Id?: string }>(
  products: readonly Product[],
  id: string | null | undefined,
): Product | undefined {
  return products.find(({ Id }) => sameId(Id, id));
}
