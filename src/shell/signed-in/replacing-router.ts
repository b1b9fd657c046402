import type { Tabs } from 'expo-router/js-tabs'
import type { ComponentProps } from 'react'

type RouterOverride = NonNullable<ComponentProps<typeof Tabs>['UNSTABLE_router']>

/** A replaced screen leaves the history, so that going back never returns to it. */
export const replacingRouter: RouterOverride = (router) => ({
  getStateForAction: (state, action, options) =>
    action.type === 'REPLACE'
      ? router.getStateForAction(
          { ...state, history: state.history.slice(0, -1) },
          { ...action, type: 'JUMP_TO' } as typeof action,
          options,
        )
      : router.getStateForAction(state, action, options),
})
