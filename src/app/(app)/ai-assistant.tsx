export { AIAssistantScreen as default } from '@/features/assistant/assistant-screen'
