/*
 * Checks the names of heroes and makes up random ones. IsGoodName refuses empty names, certain
 * signs, spaces and forbidden words, and with the game in Simplified Chinese also asks
 * IsSimChinese. RandomName picks the lists of the current language and joins one part from each.
 * The forbidden words are loaded at step 1 and the name parts at step 40; before that, the checks
 * know no such words and random names lack their parts.
 */
using System.Buffers;

namespace Gloamhold;

// The names of heroes.
public sealed partial class DataManager
{
    /// <summary>
    /// Within this range IsSimChinese accepts a character unless _traditional has it; outside, only
    /// ASCII digits, spaces and punctuation pass. So "龙 7" passes, while "龍 7" and "Rex" fail. An
    /// empty text passes too, so IsGoodName has to test the length itself.
    /// </summary>
    const char FirstIdeograph = '\u4e00', LastIdeograph = '\u9fbb';

    /// <summary>Characters that Simplified Chinese writes differently.</summary>
    static readonly SearchValues<char> _traditional = SearchValues.Create(
        "皚藹礙愛翺襖奧壩罷擺敗頒辦絆幫綁鎊謗剝飽寶報鮑輩貝鋇狽備憊繃筆畢斃閉邊編貶變辯辮鼈癟瀕濱賓擯餅撥缽鉑駁蔔補參蠶殘慚慘燦蒼艙倉滄廁側冊測層詫攙摻蟬饞讒纏鏟産闡顫場嘗長償腸廠" +
        "暢鈔車徹塵陳襯撐稱懲誠騁癡遲馳恥齒熾沖蟲寵疇躊籌綢醜櫥廚鋤雛礎儲觸處傳瘡闖創錘純綽辭詞賜聰蔥囪從叢湊竄錯達帶貸擔單鄲撣膽憚誕彈當擋黨蕩檔搗島禱導盜燈鄧敵滌遞締點墊電澱釣調" +
        "叠諜疊釘頂錠訂東動棟凍鬥犢獨讀賭鍍鍛斷緞兌隊對噸頓鈍奪鵝額訛惡餓兒爾餌貳發罰閥琺礬釩煩範販飯訪紡飛廢費紛墳奮憤糞豐楓鋒風瘋馮縫諷鳳膚輻撫輔賦複負訃婦縛該鈣蓋幹趕稈贛岡剛鋼" +
        "綱崗臯鎬擱鴿閣鉻個給龔宮鞏貢鈎溝構購夠蠱顧剮關觀館慣貫廣規矽歸龜閨軌詭櫃貴劊輥滾鍋國過駭韓漢閡鶴賀橫轟鴻紅後壺護滬戶嘩華畫劃話懷壞歡環還緩換喚瘓煥渙黃謊揮輝毀賄穢會燴彙諱" +
        "誨繪葷渾夥獲貨禍擊機積饑譏雞績緝極輯級擠幾薊劑濟計記際繼紀夾莢頰賈鉀價駕殲監堅箋間艱緘繭檢堿鹼揀撿簡儉減薦檻鑒踐賤見鍵艦劍餞漸濺澗漿蔣槳獎講醬膠澆驕嬌攪鉸矯僥腳餃繳絞轎較" +
        "稭階節莖驚經頸靜鏡徑痙競淨糾廄舊駒舉據鋸懼劇鵑絹傑潔結誡屆緊錦僅謹進晉燼盡勁荊覺決訣絕鈞軍駿開凱顆殼課墾懇摳庫褲誇塊儈寬礦曠況虧巋窺饋潰擴闊蠟臘萊來賴藍欄攔籃闌蘭瀾讕攬覽" +
        "懶纜爛濫撈勞澇樂鐳壘類淚籬離裏鯉禮麗厲勵礫曆瀝隸倆聯蓮連鐮憐漣簾斂臉鏈戀煉練糧涼兩輛諒療遼鐐獵臨鄰鱗凜賃齡鈴淩靈嶺領餾劉龍聾嚨籠壟攏隴樓婁摟簍蘆盧顱廬爐擄鹵虜魯賂祿錄陸驢" +
        "呂鋁侶屢縷慮濾綠巒攣孿灤亂掄輪倫侖淪綸論蘿羅邏鑼籮騾駱絡媽瑪碼螞馬罵嗎買麥賣邁脈瞞饅蠻滿謾貓錨鉚貿麽黴沒鎂門悶們錳夢謎彌覓綿緬廟滅憫閩鳴銘謬謀畝鈉納難撓腦惱鬧餒膩攆撚釀鳥" +
        "聶齧鑷鎳檸獰甯擰濘鈕紐膿濃農瘧諾歐鷗毆嘔漚盤龐國愛賠噴鵬騙飄頻貧蘋憑評潑頗撲鋪樸譜臍齊騎豈啓氣棄訖牽扡釺鉛遷簽謙錢鉗潛淺譴塹槍嗆牆薔強搶鍬橋喬僑翹竅竊欽親輕氫傾頃請慶瓊窮" +
        "趨區軀驅齲顴權勸卻鵲讓饒擾繞熱韌認紉榮絨軟銳閏潤灑薩鰓賽傘喪騷掃澀殺紗篩曬閃陝贍繕傷賞燒紹賒攝懾設紳審嬸腎滲聲繩勝聖師獅濕詩屍時蝕實識駛勢釋飾視試壽獸樞輸書贖屬術樹豎數帥" +
        "雙誰稅順說碩爍絲飼聳慫頌訟誦擻蘇訴肅雖綏歲孫損筍縮瑣鎖獺撻擡攤貪癱灘壇譚談歎湯燙濤縧騰謄銻題體屜條貼鐵廳聽烴銅統頭圖塗團頹蛻脫鴕馱駝橢窪襪彎灣頑萬網韋違圍爲濰維葦偉僞緯謂" +
        "衛溫聞紋穩問甕撾蝸渦窩嗚鎢烏誣無蕪吳塢霧務誤錫犧襲習銑戲細蝦轄峽俠狹廈鍁鮮纖鹹賢銜閑顯險現獻縣餡羨憲線廂鑲鄉詳響項蕭銷曉嘯蠍協挾攜脅諧寫瀉謝鋅釁興洶鏽繡虛噓須許緒續軒懸選" +
        "癬絢學勳詢尋馴訓訊遜壓鴉鴨啞亞訝閹煙鹽嚴顔閻豔厭硯彥諺驗鴦楊揚瘍陽癢養樣瑤搖堯遙窯謠藥爺頁業葉醫銥頤遺儀彜蟻藝億憶義詣議誼譯異繹蔭陰銀飲櫻嬰鷹應纓瑩螢營熒蠅穎喲擁傭癰踴詠" +
        "湧優憂郵鈾猶遊誘輿魚漁娛與嶼語籲禦獄譽預馭鴛淵轅園員圓緣遠願約躍鑰嶽粵悅閱雲鄖勻隕運蘊醞暈韻雜災載攢暫贊贓髒鑿棗竈責擇則澤賊贈紮劄軋鍘閘詐齋債氈盞斬輾嶄棧戰綻張漲帳賬脹趙" +
        "蟄轍鍺這貞針偵診鎮陣掙睜猙幀鄭證織職執紙摯擲幟質鍾終種腫衆謅軸皺晝驟豬諸誅燭矚囑貯鑄築駐專磚轉賺樁莊裝妝壯狀錐贅墜綴諄濁茲資漬蹤綜總縱鄒詛組鑽緻鐘麼為隻兇準啟闆裡靂餘鍊洩");

    /// <summary>
    /// CheckBadName looks for these anywhere in a name and minds upper and lower case: the word
    /// "abc" bars "xabcx" but not "ABC".
    /// </summary>
    public readonly List<string> _arrBadName = [];
    /// <summary>
    /// The Zh parts are joined without a separator and also serve languages other than English and
    /// Russian, whose parts get a dot between them.
    /// </summary>
    public readonly List<string> _arrPlayerNameZhA = [], _arrPlayerNameZhB = [], _arrPlayerNameZhC = [];
    public readonly List<string> _arrPlayerNameEnA = [], _arrPlayerNameEnB = [], _arrPlayerNameEnC = [];
    public readonly List<string> _arrPlayerNameRuA = [], _arrPlayerNameRuB = [], _arrPlayerNameRuC = [];

    /// <summary>True if a name contains a space or a forbidden word.</summary>
    public bool CheckBadName(string text) => text.Contains(' ') || _arrBadName.Exists(text.Contains);

    /// <summary>True if a hero can have this name. If the game is in Simplified Chinese, so must the name be.</summary>
    public bool IsGoodName(string name) => name.Length > 0 && !name.AsSpan().ContainsAny("\"<>;") && !CheckBadName(name)
        && (GetLanguageCode() != Language.Simplified || IsSimChinese(name));

    /// <summary>Returns a random name in the player's language.</summary>
    public string RandomName() => GetLanguageCode() switch
    {
        Language.English => $"{DrawNamePart(_arrPlayerNameEnA)}.{DrawNamePart(_arrPlayerNameEnB)}.{DrawNamePart(_arrPlayerNameEnC)}",
        Language.Russian => $"{DrawNamePart(_arrPlayerNameRuA)}.{DrawNamePart(_arrPlayerNameRuB)}.{DrawNamePart(_arrPlayerNameRuC)}",
        _ => DrawNamePart(_arrPlayerNameZhA) + DrawNamePart(_arrPlayerNameZhB) + DrawNamePart(_arrPlayerNameZhC), // these names are written the same in Simplified and Traditional Chinese
    };

    /// <summary>True if a text contains only Simplified Chinese, digits, spaces and punctuation.</summary>
    public static bool IsSimChinese(string txt) => txt.All(static letter => letter is >= FirstIdeograph and <= LastIdeograph
        ? !_traditional.Contains(letter)
        : letter == ' ' || char.IsAsciiDigit(letter) || char.IsPunctuation(letter));

    [Loads(1, "@badname", "LoadBadNameData failed!")]
    bool LoadBadNameData()
    {
        // Rows are added to the list, so loading again without this would keep the old words and
        // double those that stayed.
        _arrBadName.Clear();
        return GameApplication.Instance.LoadCsv("@badname").Read(row =>
        {
            if (row[0] is not " ") // a placeholder, because no row can be empty
                _arrBadName.Add(row.Text(0));
        });
    }

    /// <summary>
    /// With &amp; instead of &amp;&amp; a list that gives false doesn't keep the following ones
    /// from loading. The result is then false as well, and RunLoader logs one failure for all nine.
    /// </summary>
    [Loads(40, "@player_name", "LoadPlayerName failed!")]
    bool LoadPlayerNames() =>
        LoadPlayerName("@player_name_zh_a", _arrPlayerNameZhA) & LoadPlayerName("@player_name_zh_b", _arrPlayerNameZhB) & LoadPlayerName("@player_name_zh_c", _arrPlayerNameZhC)
        & LoadPlayerName("@player_name_en_a", _arrPlayerNameEnA) & LoadPlayerName("@player_name_en_b", _arrPlayerNameEnB) & LoadPlayerName("@player_name_en_c", _arrPlayerNameEnC)
        & LoadPlayerName("@player_name_ru_a", _arrPlayerNameRuA) & LoadPlayerName("@player_name_ru_b", _arrPlayerNameRuB) & LoadPlayerName("@player_name_ru_c", _arrPlayerNameRuC);

    static bool LoadPlayerName(string file, List<string> arr) => Records.Load(file, arr, static row => row.Text(1));

    /// <summary>
    /// An empty list gives an empty part instead of an index into nothing. With no English parts
    /// loaded, RandomName returns "..", the two dots alone.
    /// </summary>
    static string DrawNamePart(List<string> parts) => parts.Count == 0 ? "" : parts[GameApplication.Instance.GetRandom().Whole(0, parts.Count)];
}
