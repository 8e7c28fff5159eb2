const colors = [
  '#d1180e',
  '#d1580e',
  '#f2b604',
  '#b2f103',
  '#62f002',
  '#1ac603',
  '#04db77',
  '#04dbac',
  '#04badb',
  '#047adb',
  '#0452db',
  '#0436db',
  '#0404db',
  '#6404db',
  '#9e04db',
  '#db04db',
  '#db049a',
  '#db0464',
  '#db0439',
] as const;

/** The colour that stays with a number, such as the code of an organisation without a picture. */
export function colorByNumber(value: number): string {
  return colors[Math.abs(value) % colors.length];
}
