import { KIND, type LabelMap, type SurveyQuestion } from '../../src/studio/survey/records'

/** Question ids begin with their page; a choice adds its position: 211, 212 … */
const ask = (
  id: number,
  showType: number,
  question: string,
  choices: string[] = [],
  more: Partial<SurveyQuestion> = {},
): SurveyQuestion => ({
  snQuestionId: id,
  page: Number(String(id)[0]),
  showType,
  question,
  isRequired: showType !== KIND.text,
  answers: choices.map((answer, index) => ({ questionAnswerId: id * 10 + index + 1, answer })),
  ...more,
})

export const QUESTIONNAIRE = [
  ask(11, KIND.score, '您愿意推荐青禾映吗？'),
  ask(21, KIND.single, '这次到店的体验怎么样？', ['一切顺利', '有不满意的地方'], {
    extend: { answerIntersect: { answerId: 212 } },
    children: [
      ask(22, KIND.single, '等待的时间长吗？', ['不算长', '等了很久'], {
        extend: { answerIntersect: { answerId: 222 } },
        children: [ask(23, KIND.chips, '在哪里等得久？', ['签到', '化妆', '摄影'], { isRequired: false })],
      }),
      ask(24, KIND.multiple, '哪些方面需要改进？', ['门店环境', '服务态度', '服装道具']),
    ],
  }),
  ask(31, KIND.single, '您对成片满意吗？', ['很满意', '还可以更好'], {
    extend: { answerIntersect: { answerId: 312 } },
    children: [ask(32, KIND.chips, '哪里还可以更好？', ['妆容', '发型', '表情', '光线', '修图'])],
  }),
  ask(
    41,
    KIND.multiple,
    '哪些地方让您印象深刻？（可多选）',
    ['化妆造型', '摄影引导', '某个特别的时刻', '都没有'],
    {
      extend: { suggest: { answerId: 413 }, multiOnly: { answerId: 414 } },
    },
  ),
  ask(42, KIND.text, '还有什么想对我们说的？'),
]

export const TICKET_LABELS: LabelMap = {
  1: ['态度很差', '无人处理', '互相推诿'],
  2: ['回复太慢', '没有听懂问题', '方案不合理'],
  3: ['速度一般', '解释不够清楚', '需要多次沟通'],
  4: ['态度友好', '处理及时', '解释清楚'],
  5: ['耐心细致', '响应迅速', '方案周到', '超出预期'],
}
