[assembly: CaptureConsole] // what a test writes shows only if it fails
