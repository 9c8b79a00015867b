import { SearchBarRight } from '#/components/SearchBarRight';
import { $t } from '#/services/intl';

/** Opens the filter sheet of a list. */
export const SearchBarFilter = ({ onPress }: { onPress?: () => void }) => (
  <SearchBarRight aria-label={$t({ defaultMessage: '筛选' })} iconName="filter" onPress={onPress} />
);
