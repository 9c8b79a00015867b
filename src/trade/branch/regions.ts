import { areaList } from '@vant/area-data';
import { pickColumns } from '#/components/wheel/pickColumns';
import { cascade, type NestedOption } from '#/components/wheel/wheelSet';
import { $t } from '#/services/text/intl';

const named = (name: string): NestedOption<string> => ({ value: name, label: name });

/** Returns the entries of a region. Their codes start with the same digits. */
const below = (list: Record<string, string>, code: string, digits: number) =>
  Object.entries(list).filter(([each]) => each.startsWith(code.slice(0, digits)));

/** Whether the name isn't a city, but a group of counties that belong directly to a province or municipality. */
const isCollection = (name: string): boolean => name === '县' || name.includes('直辖');

/**
 * Returns the cities of a province. As on the map, a county without a city is its own city or belongs to the
 * municipality.
 */
function citiesOf(code: string, province: string): NestedOption<string>[] {
  const cities = new Map<string, string[]>();
  for (const [city, name] of below(areaList.city_list, code, 2)) {
    const districts = below(areaList.county_list, city, 4).map(([, district]) => district);
    if (!isCollection(name)) cities.set(name, [...(cities.get(name) ?? []), ...districts]);
    else if (name === '县') cities.set(province, [...(cities.get(province) ?? []), ...districts]);
    else for (const district of districts) cities.set(district, [district]);
  }
  return [...cities].map(([city, districts]) => ({ ...named(city), children: districts.map(named) }));
}

let tree: NestedOption<string>[] | undefined;

/** Returns provinces, cities and districts with the names used by the map. */
export const regions = (): readonly NestedOption<string>[] => {
  tree ??= Object.entries(areaList.province_list).map(([code, province]) => ({
    ...named(province),
    children: citiesOf(code, province),
  }));
  return tree;
};

/** Asks for province, city and district. */
export const pickRegion = (value: readonly string[]): Promise<string[] | undefined> =>
  pickColumns({ title: $t({ defaultMessage: '选择地区' }), columns: cascade(regions(), 3), value });
