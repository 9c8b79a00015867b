import { SearchBarRight } from '#/components/list/SearchBarRight';
import { $t } from '#/services/text/intl';

/** Opens the filter sheet of a list. */
export const SearchBarFilter = ({ onPress }: { onPress?: () => void }) => (
  <SearchBarRight aria-label={$t({ defaultMessage: '筛选' })} iconName="filter" onPress={onPress} />
);
