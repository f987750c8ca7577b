#include "app/KaliqApp.h"

int main(int argc, char** argv) { return CKaliqApp(argc, argv).Run(); }
