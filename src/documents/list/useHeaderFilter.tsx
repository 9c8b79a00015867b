import { useLayoutEffect } from 'react';
import { HeaderButton } from '#/components/header/HeaderButton';
import { useLatest } from '#/components/hooks/useLatest';
import { Icon } from '#/components/text/Icon';
import { scaleFont } from '#/components/theme/sizeScale';
import type { ScreenNavigation } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';

/** Lists without a search field have the way to their filter in the title bar. */
export function useHeaderFilter(navigation: ScreenNavigation, onPress: (() => void) | undefined): void {
  const latest = useLatest(onPress);
  const isWanted = !!onPress;
  useLayoutEffect(() => {
    if (!isWanted) return;
    navigation.setOptions({
      headerRight: () => (
        <HeaderButton aria-label={$t({ defaultMessage: '筛选' })} onPress={() => latest.current?.()}>
          <Icon name="filter" size={scaleFont(42)} color="#fff" />
        </HeaderButton>
      ),
    });
  }, [navigation, isWanted, latest]);
}
