/*
 * Holds the filter values for work, applies them to a list and counts how many are set. A task
 * must pass every filter that is set.
 */
import { dateOfWork, isLate, type Work } from './work'

/** An empty or missing filter excludes nothing. */
export type TaskFilters = {
  /** A stored status, or "overdue". */
  status?: string
  priority?: string
  taskTypes: readonly string[]
  dateFrom?: string
  dateTo?: string
  /** Applied by the screen, which has the employees. */
  employeeId?: string
}

/**
 * `taskTypes` is present even here, because its `length` is read without a check.
 */
export const EMPTY_FILTERS: TaskFilters = { taskTypes: [] }

type Task = Work & { priority?: string | null; task_type?: string | null }

export const applyTaskFilters = <Row extends Task>(
  tasks: readonly Row[],
  { status, priority, taskTypes, dateFrom, dateTo }: TaskFilters,
) =>
  tasks.filter((task) => {
    // Both limits are inclusive and compared as strings, so dates need a form that sorts by time,
    // such as 2024-03-09. A task without a date fails either limit.
    const date = dateOfWork(task)
    return (
      (!status || (status === 'overdue' ? isLate(task) : task.status === status)) &&
      (!priority || task.priority === priority) &&
      (taskTypes.length === 0 || taskTypes.includes(task.task_type ?? '')) &&
      (!dateFrom || (!!date && date >= dateFrom)) &&
      (!dateTo || (!!date && date <= dateTo))
    )
  })

/**
 * All types together add one, through their `length`; each other filter adds one unless it is
 * empty or undefined.
 */
export const countActiveFilters = ({ taskTypes, ...single }: TaskFilters) =>
  [taskTypes.length, ...Object.values(single)].filter(Boolean).length
