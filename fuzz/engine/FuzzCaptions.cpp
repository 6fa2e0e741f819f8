/*
 * Feeds arbitrary bytes to the caption reader, from a seed whose times have none, one and two
 * colons and whose text holds escaped markup.
 */
#include "Target.h"

#include "engine/media/karaoke/Captions.h"

std::vector<QByteArray> fuzz::seeds()
{
    return {
        R"(<captions><titleFontSize>20</titleFontSize><tapescriptSpeakerColor>0x112233</tapescriptSpeakerColor>
<title><text>Au port</text><start>0</start><end>00:01</end></title><block><speaker>Léa</speaker><span><start>1:2:3.5</start>
<end>2</end><text>Le bateau &lt;b&gt;part&lt;/b&gt;.</text></span></block></captions>)"
    };
}

void fuzz::read(const QByteArray& bytes)
{
    engine::CaptionStyle style;
    engine::Captions::read(bytes, style);
}
