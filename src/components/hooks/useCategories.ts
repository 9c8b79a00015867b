import { useState } from 'react';
import { useAsyncEffect } from '#/components/hooks/useAsyncEffect';
import { Modal } from '#/components/overlay/Modal';
import { getCategories } from '#/services/goods/categoryService';
import type { CategoryTreeNode } from '#/services/goods/categoryTree';
import { messageOf } from '#/services/http/reply';

/** The tree of goods categories, empty until it has arrived. */
export function useCategories(query?: object): CategoryTreeNode[] {
  const [categories, setCategories] = useState<CategoryTreeNode[]>([]);
  useAsyncEffect(async (token) => {
    try {
      const tree = await getCategories(query);
      if (!token.cancelled) setCategories(tree);
    } catch (error) {
      if (!token.cancelled) Modal.error(messageOf(error));
    }
  });
  return categories;
}
