const photo = (setting: string, shape: string) => `/pictures/scene/${setting}/${shape}.jpg`

export const PEOPLE = [
  'cool/xiaotang',
  'taupe/rong',
  'peach/wan+ying+xue',
  'sunny/dan',
  'lilac/fei',
  'blush/wan+hao',
  'film/fei+hua',
  'blue/ayin',
  'red/hua',
]

export const portraits = PEOPLE.map(setting => photo(setting, 'portrait'))
export const squares = PEOPLE.map(setting => photo(setting, 'square'))
export const heroes = PEOPLE.map(setting => photo(setting, 'hero'))
