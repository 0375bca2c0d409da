/*
 * Asks for crash reports first, then runs the program on its command line.
 */
#include "tools/host/Machine.h"
#include "tools/host/commands/Program.h"

#include <iostream>

int main(int count, char** words)
{
    host::machine::ReportCrashes();
    return host::RunProgram(host::machine::Words(count, words), std::cout, std::cerr);
}
