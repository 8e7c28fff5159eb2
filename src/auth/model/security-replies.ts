/*
 * Turns replies about code words and the security test into objects with the application's own
 * field names, leaving the values as they came. What is missing stays undefined instead of
 * becoming an empty object or list, so callers can tell the two apart. The exported reply types
 * are derived from what the readers return, so a change to a returned object changes its type as
 * well.
 */
import { ServiceResult } from '@bank/core/requests/judge-order';
import { Rows, rowsOf } from '@bank/core/requests/reply-rows';

export interface CodeWordOperationRecord {
  ERRORMESSAGE?: string;
  INFOMESSAGE?: string;
  TRYING?: number;
  LifeTime?: number;
  ATTEMPTLEFT?: number;
}

/**
 * Leaves out the empty outcome, which callers of `readCodeWordOperation` still have to handle.
 */
export type CodeWordOperationReply = NonNullable<ReturnType<typeof readCodeWordOperation>>;

export function readCodeWordOperation(reply?: ServiceResult<CodeWordOperationRecord>) {
  // The empty object lets a missing reply be taken apart without an error. A reply with a `Result`
  // but no `Value` yields no object, so its `Result` is not passed on.
  const { Value: value, Result: result } = reply ?? {};
  return (
    value && {
      errorMessage: value.ERRORMESSAGE,
      infoMessage: value.INFOMESSAGE,
      /** How many codes have been sent. */
      trying: value.TRYING,
      /** Seconds for which the code is good. */
      lifeTime: value.LifeTime,
      ATTEMPTLEFT: value.ATTEMPTLEFT,
      result,
    }
  );
}

interface AnswerRecord {
  ANSWERID: string | number;
  ANSWERTEXT: string;
  CHECKMESSAGE?: string;
  COMMENTTEXT?: string;
}

/**
 * The answers come as three separate optional fields, not as a list.
 */
interface QuestionRecord {
  QUESTION: string;
  QUESTIONID: string | number;
  CORRECRTANSWER?: string | number;
  ANSWER1?: AnswerRecord;
  ANSWER2?: AnswerRecord;
  ANSWER3?: AnswerRecord;
}

export type ClientTestQuestionsReply = ReturnType<typeof readTestQuestions>;

/** The questions of the security test. */
export function readTestQuestions(value: {
  COUNTANSWER?: number;
  UPDATEDATE?: string;
  QUESTIONLIST?: Rows<QuestionRecord>;
}) {
  return {
    countAnswer: value.COUNTANSWER,
    updateDate: value.UPDATEDATE,
    questionList: listed(value.QUESTIONLIST)?.map((question) => ({
      question: question.QUESTION,
      questionId: question.QUESTIONID,
      correctAnswer: question.CORRECRTANSWER,
      answer1: readAnswer(question.ANSWER1),
      answer2: readAnswer(question.ANSWER2),
      answer3: readAnswer(question.ANSWER3),
    })),
  };
}

/** A list that is missing is not an empty one. */
function listed<Row extends object>(rows: Rows<Row>): Row[] | undefined {
  // A reply without `QUESTIONLIST` thus gives an undefined `questionList`, since `?.map` in the
  // readers passes the gap on.
  return rows ? rowsOf(rows) : undefined;
}

function readAnswer(answer?: AnswerRecord) {
  // A question with two answers gets an undefined `answer3`.
  return (
    answer && {
      answerId: answer.ANSWERID,
      answerText: answer.ANSWERTEXT,
      checkMessage: answer.CHECKMESSAGE,
      commentText: answer.COMMENTTEXT,
    }
  );
}

/**
 * Both ids are text here, while the questions may bring numbers and `readTestQuestions` does not
 * convert them.
 */
export interface TestAnswer {
  QUESTIONID: string;
  ANSWERID: string;
}

export type ClientTestCheckReply = ReturnType<typeof readTestCheck>;

export function readTestCheck(value: {
  CHECKRESULT?: number | string;
  RESULTLIST?: Rows<{ QUESTIONID: string | number; CHECKRESULT: number | string }>;
}) {
  return {
    checkResult: value.CHECKRESULT,
    resultList: listed(value.RESULTLIST)?.map((result) => ({
      questionId: result.QUESTIONID,
      checkResult: result.CHECKRESULT,
    })),
  };
}
