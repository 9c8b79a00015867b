/**
 * Routes that other screens lead to before they have a screen. What opens one stays away until `hasRoute` finds it.
 * `npm run screens` strikes out those that have got their screen.
 */
export type RouteToCome =
  | 'dealer/cart'
  | 'dealer/goods'
  | 'dealer/orders'
  | 'dealer/user'
  | 'vio/replenish-guide/categories'
  | 'vio/replenish-guide/flags'
  | 'vio/request-orders/detail'
  | 'whs/wholesale-back-orders/result'
  | 'whs/wholesale-back/result'
  | 'whs/wholesale-inner/result'
  | 'whs/wholesale-orders/result'
  | 'whs/wholesale-out-orders/result'
  | 'whs/wholesale-out/result'
  | 'whs/wholesale/result'
  | 'wms/material-bill/result'
  | 'wms/production-process/result'
  | 'wms/production-receipt/result';
