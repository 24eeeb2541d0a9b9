interface City {
  cityId: number
  name: string
  pinyin: string
  hot: boolean
}

const city = (district: number, name: string, pinyin: string, hot = false): City => ({
  cityId: district * 1000,
  name: `${name}市`,
  pinyin,
  hot,
})

/** A city's brand lines follow from its stores. */
export const createCities = (): City[] => [
  city(330100, '杭州', 'hangzhou', true),
  city(310100, '上海', 'shanghai', true),
  city(110100, '北京', 'beijing', true),
  city(440300, '深圳', 'shenzhen', true),
  city(440100, '广州', 'guangzhou', true),
  city(510100, '成都', 'chengdu', true),
  city(320100, '南京', 'nanjing', true),
  city(420100, '武汉', 'wuhan', true),
  city(320500, '苏州', 'suzhou', true),
  city(610100, '西安', 'xian', true),
  city(500100, '重庆', 'chongqing'),
  city(120100, '天津', 'tianjin'),
  city(340100, '合肥', 'hefei'),
  city(430100, '长沙', 'changsha'),
  city(410100, '郑州', 'zhengzhou'),
  city(370100, '济南', 'jinan'),
  city(370200, '青岛', 'qingdao'),
  city(210100, '沈阳', 'shenyang'),
  city(210200, '大连', 'dalian'),
  city(220100, '长春', 'changchun'),
  city(230100, '哈尔滨', 'haerbin'),
  city(130100, '石家庄', 'shijiazhuang'),
  city(140100, '太原', 'taiyuan'),
  city(350100, '福州', 'fuzhou'),
  city(350200, '厦门', 'xiamen'),
  city(360100, '南昌', 'nanchang'),
  city(450100, '南宁', 'nanning'),
  city(460100, '海口', 'haikou'),
  city(520100, '贵阳', 'guiyang'),
  city(530100, '昆明', 'kunming'),
  city(620100, '兰州', 'lanzhou'),
  city(640100, '银川', 'yinchuan'),
  city(650100, '乌鲁木齐', 'wulumuqi'),
  city(330200, '宁波', 'ningbo'),
  city(330300, '温州', 'wenzhou'),
  city(330400, '嘉兴', 'jiaxing'),
  city(330600, '绍兴', 'shaoxing'),
  city(330700, '金华', 'jinhua'),
  city(320200, '无锡', 'wuxi'),
  city(320400, '常州', 'changzhou'),
  city(320600, '南通', 'nantong'),
  city(440400, '珠海', 'zhuhai'),
  city(440600, '佛山', 'foshan'),
  city(441900, '东莞', 'dongguan'),
]
