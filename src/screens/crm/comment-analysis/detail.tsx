import { useState } from 'react';
import type { FilterField } from '#/components/filter/filterField';
import { Queries } from '#/components/filter/Queries';
import { DocumentList } from '#/documents/DocumentList';
import { CommentCard } from '#/screens/crm/comment-analysis/CommentCard';
import { type OrderComment, orderCommentPage } from '#/screens/crm/comment-analysis/commentService';
import { commentQuery, WORST_FIRST } from '#/screens/crm/comment-analysis/comments';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { type Option, valuesOf } from '#/services/text/sharedEnums';
import type { ReportQuery } from '#/trade/report/reportService';

export type Params = ReportQuery;

interface CommentFilter {
  comment_grades: Option<number>[];
  /** Absent for comments with and without it. */
  upload_content?: boolean;
  upload_pic?: boolean;
}

const yesOrNo = () => [
  { label: $t({ defaultMessage: '全部' }), value: undefined },
  { label: $t({ defaultMessage: '是' }), value: true },
  { label: $t({ defaultMessage: '否' }), value: false },
];

const fields = (): FilterField<CommentFilter>[] => [
  {
    key: 'comment_grades',
    label: $t({ defaultMessage: '评分等级' }),
    type: 'checkbox',
    group: [5, 4, 3, 2, 1, 0].map((grade) => ({ label: $t({ defaultMessage: '{grade}星' }, { grade }), value: grade })),
  },
  { key: 'upload_content', label: $t({ defaultMessage: '是否填写评论' }), type: 'radio', group: yesOrNo() },
  { key: 'upload_pic', label: $t({ defaultMessage: '是否晒图' }), type: 'radio', group: yesOrNo() },
];

const LONGEST = 365;

/** Shows every comment of a period. */
function CommentList({ navigation, route }: ScreenProps<Params>) {
  const [query, setQuery] = useState(route.params);
  return (
    <DocumentList<OrderComment, CommentFilter>
      navigation={navigation}
      bar={<Queries.Branch value={query} onChange={setQuery} multiple={false} timeSpan={LONGEST} />}
      inputs={[query]}
      filter={{ defaultValue: { comment_grades: [] }, data: fields() }}
      fetch={({ page, limit, filter: { comment_grades, ...others } }) =>
        orderCommentPage({
          ...commentQuery(query),
          ...others,
          comment_grades: comment_grades.length ? valuesOf(comment_grades) : undefined,
          page_size: limit,
          page_number: page,
          orders: WORST_FIRST,
        })
      }
      keyExtractor={({ id }) => String(id)}
      renderItem={(item) => <CommentCard item={item} />}
    />
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'crm/comment-analysis/detail',
  component: CommentList,
  options: { title: $t({ defaultMessage: '会员评价' }) },
});
