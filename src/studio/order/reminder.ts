import type { Action } from '../links/records'

/** What to bring and wear for a shoot, and what to avoid. */
export interface ShootReminder {
  orderModule?: {
    orderId: number
    orderProducts: {
      productId: number
      productImage: string
      productName: string
      serviceName: string
      productPrice: number
    }[]
    orderStore: {
      storeId: number
      storeName: string
      brandName: string
      storePhone: string
      storeAddress: string
      storeLocation: string
    }
  }
  shootReminderTemplates: {
    templateId: number
    templateName: string
    templateMaterials: {
      tagId: number
      tagName: string
      materialName: string
      templateContents: { value: string; action?: Action }[]
    }[]
  }[]
}
