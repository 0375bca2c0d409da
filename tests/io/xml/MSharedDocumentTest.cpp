/*
 * Checks that two threads adding to one compressed document lose no item, while a reader never
 * sees the count go down.
 */
#include "io/xml/MSharedDocument.h"

#include "tests/io/Support.h"
#include "tests/support/MTestFolder.h"

#include <thread>

TEST(MSharedDocument, ReadersSeeEveryChangeWhole)
{
    const MTestFolder folder;
    const MSharedDocument document(MString(folder / u"shared"), "root", MSharedDocument::Form::Compressed);
    const auto addItems = [&] {
        for (int i = 0; i < 20; ++i)
            document.Change([](MXMLElement& root) { root.AddSubItem("item"); });
    };
    {
        // Both threads are joined at the end of this block, so the last count comes after 2 * 20
        // changes.
        const std::jthread first(addItems), second(addItems);
        for (int i = 0, seen = 0; i < 100; ++i) {
            const int count = document.Load().GetSubItemCount();
            EXPECT_GE(count, seen);
            seen = count;
        }
    }
    EXPECT_EQ(document.Load().GetSubItemCount(), 40);
}
