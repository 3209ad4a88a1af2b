/*
 * Checks the country table through its service: how many distinct codes it holds, where two rows
 * stand, and what a lookup finds.
 */
import { CountriesService } from './countries.service';

describe('CountriesService', () => {
  const countries = new CountriesService();

  it('has each country once, the Virgin Islands next to the United States', () => {
    const rows = countries.get();
    expect(new Set(rows.map(({ i }) => i)).size).toBe(245);
    // Zero-based rows 232 and 233, so adding or removing a country above them moves this pair.
    expect(rows.slice(232, 234).map(({ i }) => i)).toEqual(['us', 'vi']);
  });

  it.each([
    ['GB', 'United Kingdom', '44'],
    ['us', 'United States', '1'],
    ['pr', 'Puerto Rico', '1787'],
    ['xk', 'Kosovo', '377'],
    ['ci', 'Côte d’Ivoire', '225'],
  ])('finds %s', (code, n, d) => {
    expect(countries.getByISOCode(code)).toMatchObject({ n, d });
  });

  it.each(['uk', 'aq', '', null, undefined])('finds nothing for %s', (code) => {
    expect(countries.getByISOCode(code)).toBeUndefined();
  });
});
