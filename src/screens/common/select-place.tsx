import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { ScrollView, StyleSheet } from 'react-native';
import { ConfirmFooter } from '#/components/button/ConfirmFooter';
import { useDebounce } from '#/components/hooks/useDebounce';
import { useRequest } from '#/components/hooks/useRequest';
import { ListItem } from '#/components/list/ListItem';
import { SearchBar } from '#/components/list/SearchBar';
import { NoData } from '#/components/page/NoData';
import { Page } from '#/components/page/Page';
import { Text } from '#/components/text/Text';
import { scaleSize } from '#/components/theme/sizeScale';
import { ForeignPage, type ForeignPageHandle } from '#/components/web/ForeignPage';
import { placePage, readPlaceMessage, showMarker } from '#/components/web/placePage';
import { currentPlace } from '#/devices/location/currentPlace';
import { type Point, readPoint } from '#/services/map/coordinates';
import {
  getAddressByCoordinates,
  type MapPlace,
  searchAddressByKeyword,
  wgs84ToGcj02,
} from '#/services/map/mapService';
import { closeScreen } from '#/services/navigation/closeScreen';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { AMAP_KEY } from '#/services/platform/buildConfig';
import { $t } from '#/services/text/intl';

export interface Params {
  /** The whole address, from the province on. The screen searches for it first. */
  address: string;
  /** The known place with its name. */
  known?: { point: Point; name: string };
  /** Receives a place of the map, or the typed text as a name alone. */
  onChange: (place: MapPlace) => void;
}

const PlaceRow = ({ name, address, onPress }: MapPlace & { onPress: () => void }) => (
  <ListItem onPress={onPress}>
    <Text size="h3" color="dark" fontWeight="bold" numberOfLines={2}>
      {name}
    </Text>
    <Text color="grey">{address}</Text>
  </ListItem>
);

/**
 * Finds a place by its name, on a map, or by the position of the device. An address that the map doesn't know can be
 * typed.
 */
function SelectPlace({ navigation, route }: ScreenProps<Params>) {
  const { address, known, onChange } = route.params;
  const map = useRef<ForeignPageHandle>(null);
  const [html] = useState(placePage);
  const [text, setText] = useState('');
  const [places, setPlaces] = useState<MapPlace[]>([]);

  /** The place with the marker, which the map shows as soon as it has loaded. */
  const marked = useRef(known);
  const showMarked = () => marked.current && map.current?.post(showMarker(marked.current.point, marked.current.name));
  const mark = (point: Point, name: string) => {
    marked.current = { point, name };
    showMarked();
  };
  // A cover would swallow a press right after typing.
  const { run: search } = useRequest(searchAddressByKeyword, { toast: false, onSuccess: setPlaces });
  const searchAndMark = async (words: string) => {
    const [first] = (await search(words)) ?? [];
    const point = readPoint(first?.location);
    if (first && point) mark(point, first.name);
  };
  const { run: searchAt } = useRequest(
    async (point: Point) => ({ point, name: await getAddressByCoordinates(point) }),
    {
      onSuccess({ point, name }) {
        if (!name) return;
        mark(point, name);
        void searchAndMark(name);
      },
    },
  );
  const { run: locate } = useRequest(async () => wgs84ToGcj02(await currentPlace()), {
    onSuccess: (point) => void searchAt(point),
  });
  const searchSoon = useDebounce((typed: string) => void searchAndMark(typed), 300);
  const begin = useEffectEvent(() => void (known ? search(address) : searchAndMark(address)));
  useEffect(() => begin(), []);

  const hear = (message: string) => {
    const said = readPlaceMessage(message);
    if (said?.type === 'getCurrentLocation') void locate();
    else if (said?.type === 'searchAddress') void searchAt(said.result);
    else if (said?.type === 'initEnd') showMarked();
  };
  const take = (place: MapPlace) => {
    closeScreen(navigation, route);
    onChange(place);
  };
  return (
    <Page>
      <SearchBar
        placeholder={$t({ defaultMessage: '输入门店地址' })}
        onChange={(typed) => {
          setText(typed);
          searchSoon(typed);
        }}
      />
      {!!AMAP_KEY && <ForeignPage ref={map} title={$t({ defaultMessage: '门店地图' })} html={html} onMessage={hear} />}
      <ScrollView keyboardShouldPersistTaps="handled" style={[styles.places, !AMAP_KEY && styles.alone]}>
        {places.length ? (
          places.map((place, index) => <PlaceRow key={place.id ?? index} {...place} onPress={() => take(place)} />)
        ) : (
          <NoData text={$t({ defaultMessage: '暂无搜索地址' })} />
        )}
      </ScrollView>
      <ConfirmFooter disabled={!text} onPress={() => take({ name: text })} />
    </Page>
  );
}

const styles = StyleSheet.create({
  places: { flexGrow: 0, height: scaleSize(480) },
  alone: { flexGrow: 1 },
});

export const StackScreen = defineScreen<Params>({
  name: 'common/select-place',
  component: SelectPlace,
  options: { title: $t({ defaultMessage: '选择位置' }) },
});
