export { MediaLibraryScreen as default } from '@/features/content/media/media-library-screen'
