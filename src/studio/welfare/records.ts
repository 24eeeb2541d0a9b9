/** A reward as the list of all rewards shows it. */
export interface WelfareCardReply {
  id: number
  name: string
  /** The points that it costs. */
  integral: number
  exchange_count: number
  is_subscribe: boolean
  /** -1 is as many as anybody wants. */
  inventory_count: number
  extend: { single_exchange_quantity: number; img?: string[] }
}

export interface WelfareDetailReply extends Omit<WelfareCardReply, 'exchange_count'> {
  preferential_type: string
  is_match_exchange_crowd: boolean
  welfare_replenish_tips?: string
}

export interface ExchangedWelfareReply {
  id: number
  welfare_id: number
  name: string
  img?: string[]
  avg_exchange_integral: number
  exchange_time: string
  start?: string
  end?: string
  status: 'unused' | 'used' | 'expired'
  preferential_type: string
  split_after_code?: string
  brand?: string
  store_type?: string
}

/** Where goods are sent; empty until the customer has said so. */
export interface Delivery {
  receiver?: string
  phone?: string
  address?: string
}
