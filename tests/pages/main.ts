import type { PageRow } from '@/core/navigation/table'
import { pages } from '@/app/pages'

// Pages that exist for the tests alone take the place of rows of the table.
const screens: Record<string, PageRow['screen']> = {
  '/pagesC/refundRule/index': () => import('./Desk.vue'),
  '/pagesB/profile/setting/index': () => import('./Desk.vue'),
  '/pagesA/product/prodDetail/index': () => import('./OptionSheet.vue'),
}
for (const row of pages as readonly PageRow[]) row.screen = screens[row.page] ?? row.screen

Object.assign(window, { pageTable: pages })
await import('@/app/main')
